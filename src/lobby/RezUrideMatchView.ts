import type { MatchView } from '#core/rooms/openMatchView';
import { timeSpellings } from '#data/timeSpellings';
import { GIN_ROOM_TYPE } from '#data/VornixConfig';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { schedule, scheduleOnce } from '#engine/schedule';
import type { TextButton } from '#framework/pieces/buttons';
import type { Money } from '#framework/pieces/money';
import type { Portrait } from '#framework/pieces/portrait';
import { BaseUI } from '#framework/ui/BaseUI';
import { spellTime } from '#framework/util/spellTime';
import { getHeadIcon } from '#game/table/seats/headIcon';
import { TarvelUser } from '#model/TarvelUser';
import { ITarvel } from '#network/ITarvel';
import type { C2S_Gin_Match } from '#network/protocol/generated/requests';
import type { Answer, Heard } from '#network/protocol/types';

/** Both have so many seconds to get ready, if the server names no others, and a challenge to be accepted. */
const READY_SECONDS = 10;
/** The player sees who his rival is before the game begins. */
const GREETING = 1;

const FACES = ['tiger-face', 'woman-dark', 'panda', 'old-man-light', 'unicorn', 'man-beard-medium', 'koala'];

/** Waits for a rival, and gets ready as soon as he is there. */
export class RezUrideMatchView extends BaseUI implements MatchView {
  static override readonly className: string = 'RezUrideMatchView';

  /** Only its buttons end the search. */
  override canClose = false;

  me!: Portrait;
  nameLabel!: Label;
  entry!: Node;
  bet!: Money;
  /** All that shows that nobody is there yet, and whom it might be. */
  searching!: Node;
  others!: Portrait[];
  rival!: Portrait;
  titleLabel!: Label;
  timeLabel!: Label;
  btnLeave!: TextButton;
  btnReady!: TextButton;

  #match: C2S_Gin_Match | null = null;
  /** Of a challenge that the player has not answered. */
  #matchId: number | null = null;
  /** Seconds that the search has taken; or that are left, once somebody is there. */
  #seconds = 0;
  #isReady = false;
  #isLeaving = false;

  override initComplete() {
    super.initComplete();
    const { uiMng } = this.gameCore;
    const player = ITarvel.getCurPlayer();
    if (player) this.me.face = getHeadIcon(player);
    this.nameLabel.string = player?.strTRName ?? '';
    this.#search();
    schedule(this, this.#changeFaces, 0.8);
    for (const name of ['RoomJoin', 'UserEnterRoom']) uiMng.addListener(name, this, this.#look);
    for (const name of ['ginmatch', 'gintourmatch', 'reschallenge'])
      uiMng.addListener(name, this, ({ cmd }: Heard<'ginmatch'>) => {
        if (cmd === 'error') this.onBtnLeaveClicked();
      });
    // The server gives up, or forgets who searches because his line is lost.
    for (const name of ['idle', 'kick']) uiMng.addListener(name, this, this.onBtnLeaveClicked);
    uiMng.addListener('ConnectionLost', this, this.closeUI);
    uiMng.addListener('starttime', this, this.onGetStartTime);
    uiMng.addListener('ready', this, this.#onReady);
    uiMng.addListener('rummystart', this, this.#onGameStart);
    uiMng.addListener('UserExitRoom', this, this.#onExit);
    this.#look();
  }

  // What the opener says

  setProperty(_gameType: number, _score: number, bet: number, _pool: number, match: C2S_Gin_Match) {
    this.#match = match;
    this.#showBet(bet);
  }

  initForPrivateOwner() {
    this.titleLabel.string = 'Waiting for your friend...';
  }

  initForGetChallenge({ match, sender, matchId }: Answer<'sendchallenge'>) {
    const rival = new TarvelUser();
    rival.initWithUserinfoData(sender);
    this.#match = match;
    this.#matchId = matchId;
    this.#showBet(match.bet);
    this.#showRival(rival);
    this.titleLabel.string = `${rival.strTRName} challenges you`;
    this.btnLeave.label.string = 'Reject';
    this.btnReady.node.active = true;
  }

  // The rival

  #search() {
    this.searching.active = true;
    this.rival.node.active = false;
    this.titleLabel.string = 'Looking for an opponent...';
    this.#seconds = 0;
    this.#isReady = false;
  }

  #changeFaces() {
    FACES.push(FACES.shift()!);
    this.others.forEach((portrait, index) => (portrait.face = `face/${FACES[index]}`));
  }

  /** Who else is in the room. */
  #look() {
    const player = ITarvel.getCurPlayer();
    const user = ITarvel.getCurRoomSFSUserList().find(({ name }) => name !== player?.userId);
    this.#showBet(ITarvel.getCurSFSRoom()?.variables.ba?.value ?? 0);
    if (!user) return;
    const rival = new TarvelUser();
    rival.initWithSFSPlayer(user);
    this.#showRival(rival);
  }

  #showRival(rival: TarvelUser) {
    this.rival.face = getHeadIcon(rival);
    this.titleLabel.string = `You play ${rival.strTRName}`;
    if (!this.searching.active) return;
    this.searching.active = false;
    this.rival.node.active = true;
    this.#seconds = READY_SECONDS;
  }

  /** In some games only the server's level knows it. */
  #showBet(bet: number) {
    if (bet > 0) this.bet.amount = bet;
    this.entry.active = this.bet.amount > 0;
  }

  onGetStartTime({ i }: Answer<'starttime'>) {
    this.#look();
    this.#seconds = i || READY_SECONDS;
    scheduleOnce(this, this.#getReady, GREETING);
  }

  /** Accepts a challenge; or the game may begin. */
  onBtnReadyClicked() {
    if (this.#matchId === null) this.#getReady();
    else if (this.gameCore.gameMng.hasEnoughChips2(this.bet.amount)) this.#answerChallenge(true);
  }

  #getReady() {
    if (this.#isReady || this.#isLeaving) return;
    this.#isReady = true;
    ITarvel.sendMsg('ready');
  }

  #answerChallenge(isAccepted: boolean) {
    if (this.#matchId === null) return;
    ITarvel.sendMsg('reschallenge', { matchId: this.#matchId, res: isAccepted });
    this.#matchId = null;
    this.gameCore.gameMng.isMatching = isAccepted;
    this.btnReady.node.active = false;
  }

  #onReady(answer: Heard<'ready'>) {
    if (answer.cmd === 'error') this.#isReady = false;
    // Nobody in particular is ready when both are.
    else if (!answer.cmd && answer.i === null) this.#onGameStart();
  }

  /** From the lobby it goes with the scene. */
  #onGameStart() {
    if (this.gameCore.uiMng.isInGame) this.closeUI();
  }

  // The way out

  #onExit({ user }: Heard<'UserExitRoom'>) {
    if (this.#isLeaving) return;
    const isAlone = this.searching.active;
    if (user.name !== ITarvel.getCurPlayer()?.userId) {
      this.#search();
      if (this.#match?.rtype === GIN_ROOM_TYPE.PRIVATE) this.initForPrivateOwner();
      else if (this.#match) ITarvel.sendMsg('ginmatch', this.#match);
    }
    // Whoever still searches only leaves the room of his last game.
    else if (!isAlone) scheduleOnce(this, this.#onPutOut, 1);
  }

  /** He may only change to another table. */
  #onPutOut() {
    if (!ITarvel.isInRoom()) this.onBtnLeaveClicked();
  }

  onBtnLeaveClicked() {
    if (this.#isLeaving) return;
    this.#isLeaving = true;
    this.btnLeave.interactable = false;
    const { gameMng, uiMng } = this.gameCore;
    this.#answerChallenge(false);
    const isTournament = this.#match?.rtype === GIN_ROOM_TYPE.TOURNAMENT;
    ITarvel.sendMsg(isTournament ? 'gintourmatchcancel' : 'ginmatchcancel');
    if (uiMng.isInGame) gameMng.leaveRoom();
    else gameMng.leaveRoom(() => this.closeUI());
  }

  override onBackButtonClk() {
    this.onBtnLeaveClicked();
  }

  /** However it has ended, the player may look for another game. */
  override onDestroy() {
    if (this.hasGameCore) {
      const { gameMng, userMng } = this.gameCore;
      gameMng.isMatching = false;
      if (userMng) userMng.isJoining = false;
    }
    super.onDestroy();
  }

  // Time

  override update(dt: number) {
    const isSearching = this.searching.active;
    this.#seconds = Math.max(this.#seconds + (isSearching ? dt : -dt), 0);
    const shown = isSearching ? this.#seconds : Math.ceil(this.#seconds);
    this.timeLabel.string = spellTime(shown, timeSpellings.minutes);
    if (!isSearching && !this.#seconds && this.#matchId !== null) this.onBtnLeaveClicked();
  }
}
