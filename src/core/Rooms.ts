import { UIInfo, type UIInfoEntry } from '#data/UIInfo';
import { scheduleOnce } from '#engine/schedule';
import { ITarvel } from '#network/ITarvel';
import type { Heard } from '#network/protocol/types';
import type { GameCore } from './GameCore';

/** The search for a rival, which goes on in another room. */
const SEARCHES = [UIInfo.GIN_RUMMY_MATCH, UIInfo.GIN_RUMMY_MATCH_TOURNAMENT];

/** What tells how a hand or a game has ended. */
const ENDINGS = [
  UIInfo.GIN_RUMMY_RESULT_CARDS,
  UIInfo.GIN_RUMMY_RESULT,
  UIInfo.GIN_RUMMY_RESULT_QUICK_GIN,
  UIInfo.GIN_RUMMY_WIN,
  UIInfo.GIN_RUMMY_LOSE,
  UIInfo.GIN_RUMMY_LOSE_QUICK_GIN,
  UIInfo.GIN_RUMMY_WIN_TOURNAMENT,
  UIInfo.GIN_RUMMY_LOSE_TOURNAMENT,
];

/** The room type whose players are out as soon as their game is over. */
const TOURNAMENT = 4;

/**
 * Who leaves a room, and what comes of it: the player leaves by himself or is put out, or his rival goes and leaves
 * him alone.
 */
export class Rooms {
  /** What the player wants to do once he is out. */
  #next: (() => void) | null = null;

  constructor(private readonly gameCore: GameCore) {}

  /** Goes on with `next` as soon as the player is out: at once, or when the server says so. */
  leave(next = () => this.#goBack()) {
    ITarvel.getCurTable()?.trainingController?.onUserExitRoom();
    if (ITarvel.isOfflineMode() || !ITarvel.getCurSFSRoom()) {
      ITarvel.room = null;
      return next();
    }
    this.#next = next;
    ITarvel.sendMsg('leaveroom');
  }

  /** Whoever is in a room again has not left. */
  onJoin() {
    this.#next = null;
  }

  onExit({ user }: Heard<'UserExitRoom'>) {
    if (user.name !== ITarvel.getCurPlayer()?.userId) return this.onAlone();
    const next = this.#next;
    this.#next = null;
    if (next) next();
    // He may only change to another table.
    else scheduleOnce(this, this.#onPutOut, 0.1);
  }

  /** Without a rival, and with no game to win, there is nothing to stay for. */
  onAlone() {
    const table = ITarvel.getCurTable();
    if (table && table.getSitUserCount() < 2) scheduleOnce(this, this.#findRival, 0.5);
  }

  #onPutOut() {
    const { uiMng, gameMng } = this.gameCore;
    if (!uiMng.isInGame || ITarvel.isInRoom() || this.#isOpen(SEARCHES)) return;
    if (gameMng.roomType !== TOURNAMENT || !this.#isOpen(ENDINGS)) this.#goBack();
  }

  #findRival() {
    const { uiMng, gameMng } = this.gameCore;
    const isBusy = ITarvel.getCurTable()?.isGameOpen || this.#isOpen([...ENDINGS, ...SEARCHES]);
    if (uiMng.isInGame && ITarvel.isInRoom() && !isBusy) gameMng.reMatchGame();
  }

  /** To where the player came from. */
  #goBack() {
    const player = ITarvel.getCurPlayer();
    const isAtStart = player?.isOffline ?? true;
    if (player) player.isOffline = false;
    this.gameCore.uiMng.openUI(isAtStart ? UIInfo.LOGIN_SCENE : UIInfo.LOBBY_SCENE);
  }

  #isOpen(entries: readonly UIInfoEntry[]) {
    return entries.some((entry) => this.gameCore.uiMng.isPopUpByUIKey(entry));
  }
}
