/*
 * Runs the player's own seat at the table: it turns his clicks into moves, and the server's
 * answers into changes of hand, piles, buttons and hints. Clicks act at once on the local hand and
 * send the move through the table; a later answer either confirms what is shown or corrects it.
 * The state field and the isActive flag decide together what a click may do. Handlers that end or
 * restart his turn go through one private method that closes piles, buttons and timer, while the
 * card bar reports each change of the hand back here so that offers and hints are worked out
 * again.
 */
import { changeCardIndexToClient, type ClientCardId } from '#data/cards';
import { SEAT_RUMMYSTATE } from '#data/VornixConfig';
import { performWithDelay } from '#engine/actions';
import type { Button } from '#engine/button';
import type { Label } from '#engine/label';
import { scheduleOnce, unschedule } from '#engine/schedule';
import { BaseComponent } from '#framework/ui/RootComponent';
import { getSlot } from '#game/hand/fan';
import type { Hand } from '#game/hand/Hand';
import type { CardBarSeat, RezUrideCardBar } from '#game/hand/RezUrideCardBar';
import type { TarvelUser } from '#model/TarvelUser';
import type { C2S_Rummy_Declare } from '#network/protocol/generated/requests';
import type { Answer, Heard } from '#network/protocol/types';
import type { Advice } from './Advice';
import type { CardFlight } from './CardFlight';
import type { RezUrideTarvPlayerView } from './RezUrideTarvPlayerView';
import type { Declared, Seat, SeatTable, ShownRound, Turn } from './Seat';
import type { SortControls } from './SortControls';

const { EMPTY, WAIT, START, SORT, ALIVE, DRAW, DISCARD, DROP, DECALARE, TOWIN, SHOWINTEGRAL } =
  SEAT_RUMMYSTATE;

/** The server acts for the player when his ring ends; he may not cross it. */
const TIMEOUT_MARGIN = 0.5;
/**
 * States in which the hand may be put in a new order. After a knock, a declaration or a drop the
 * arrangement must stay as it is, so those states are absent.
 */
const SORTABLE: readonly SEAT_RUMMYSTATE[] = [START, DRAW, DISCARD, ALIVE, SORT];

/** The player's own place: his hand, what he may do, and what the table tells him. */
export class RezUrideCenterSeat extends BaseComponent implements Seat, CardBarSeat {
  static override readonly className: string = 'RezUrideCenterSeat';

  rummyCardBar!: RezUrideCardBar;
  partner!: RezUrideTarvPlayerView;
  sortControls!: SortControls;
  btnPass!: Button;
  btnGin!: Button;
  btnKnock!: Button;
  lblDeadwood!: Label;
  advice!: Advice;
  flight!: CardFlight;

  table!: SeatTable;
  playerId = 0;
  seatId = 0;
  trUser: TarvelUser | null = null;
  /**
   * Set by clicks as well as by server events. A click moves it on before its move is sent, which
   * is what stops a second click.
   */
  state: SEAT_RUMMYSTATE = EMPTY;
  /** It is his turn, and his time is not over. */
  isActive = false;
  /** The first upcard: whoever takes it instead of passing may not throw it at once. */
  upCard: ClientCardId | null = null;
  /** Seconds that the last card still needs. */
  lastDiscardAnimationTime = 0;
  /**
   * Skipped turns in this round: reset to 0 at the start of a round, and taken from the server's
   * own count on a resync.
   */
  timeoutCount = 0;

  /**
   * Stays true after the upcard is taken, until the next turn begins, because the discard check
   * still needs it to refuse throwing that card back.
   */
  #canPass = false;
  /**
   * The card already thrown here, kept to compare with the server's discard. Null means that no
   * throw of his own is on record.
   */
  #lastDiscardCard: ClientCardId | null = null;

  override onLoad() {
    super.onLoad();
    this.rummyCardBar.seat = this;
    this.sortControls.onSort = () => this.#sort();
    // Runs before the table need be set, which is why the shared reset reaches the piles through
    // an optional call.
    this.clearSeat();
  }

  get hand(): Hand {
    return this.rummyCardBar.hand;
  }

  // What the hand asks of its seat

  get isAutoSort() {
    return this.sortControls.isAutoSort;
  }
  get isSortByNumber() {
    return this.sortControls.isSortByNumber;
  }
  get knockPoint() {
    return this.table.knockPoint;
  }

  getDealStart() {
    // Gives the place of the draw pile in the card bar's own coordinates, since the hand lays out
    // its cards there.
    return this.table.piles.btnDraw1.node.convertTo(this.rummyCardBar.node);
  }

  onDealt() {
    this.table.dealCardEffect();
  }

  onCardTouched() {
    this.advice.hideTip();
  }

  onCardOverPile(isOver: boolean) {
    this.table.piles.dropMark.active = isOver;
  }

  requestTable() {
    this.table.moves.requestTable();
  }

  sendDeclareTemp(declaration: C2S_Rummy_Declare, delay: number) {
    // The declaration is fixed at the call, but the table's moves are looked up only when the
    // delay is over.
    performWithDelay(this.node, delay, () => this.table.moves.report(declaration));
  }

  playAudioEffect(name: string) {
    this.gameCore.gameMng.playAudioEffect(name);
  }

  /** Points, offers and hints follow the cards. */
  onHandChanged() {
    const { hand } = this;
    // While a knock is under way there is no offer, so both buttons stay hidden. With no offer
    // isGin is undefined and equals neither true nor false, which hides them too.
    const offer = this.state === TOWIN ? null : hand.offer;
    this.btnGin.node.active = offer?.isGin === true;
    this.btnKnock.node.active = offer?.isGin === false;
    this.lblDeadwood.string = hand.deadwoodText;
    // Outside his turn the hint names the rival, and moving cards about must not overwrite it.
    if (this.isActive) this.advice.hint = this.#hint;
  }

  /**
   * Order matters: a hand that can discard has already drawn, so the advice on passing and drawing
   * is reached only before the draw.
   */
  get #hint() {
    const { hand } = this;
    if (this.state === TOWIN) return '';
    if (hand.canDiscard) {
      if (!hand.offer) return 'Your turn: drag a card to the pile';
      return hand.offer.isGin ? 'You have gin!' : 'Knock, or drag a card to the pile';
    }
    if (this.#canPass) return 'Take the upcard or pass';
    return this.table.piles.btnDraw2.interactable
      ? 'Your turn: draw a card'
      : 'Your turn: draw from the stock';
  }

  // Who sits here

  getDisplayName() {
    return this.partner.lblName.string;
  }

  showPoints(points: number, needScore: number) {
    this.partner.showPoints(points, needScore);
  }

  onUserSitDown(user: TarvelUser) {
    this.trUser = user;
    this.state = WAIT;
    this.partner.onUserSitDown(user);
    this.showPoints(user.trProfile.ginPoints, this.table.needScore);
  }

  onUserStandUp() {
    this.clearSeat();
  }

  clearSeat() {
    this.trUser = null;
    this.state = EMPTY;
    this.partner.onUserStandUp();
    this.rummyCardBar.clear();
    this.#rest();
    this.flight.stop();
    this.advice.hideTip();
    this.lblDeadwood.string = '';
  }

  // The course of a hand

  onRoundReady() {
    if (!this.trUser) return;
    this.rummyCardBar.onRoundReady();
    this.#rest();
    this.#lastDiscardCard = null;
    this.lblDeadwood.string = '';
  }

  onRoundStart(data: Answer<'rummystart'>) {
    if (!this.trUser) return;
    this.flight.stop();
    this.#rest();
    this.timeoutCount = 0;
    this.state = START;
    this.upCard = changeCardIndexToClient(data.commonCard);
    this.#lastDiscardCard = null;
    // Without a role on record the user counts as a partner in the round.
    this.rummyCardBar.onRoundStart(data, this.trUser.rummyrole?.isRoundPartner() ?? true);
  }

  /** Comes before the table itself hears whose turn it is. */
  onRoundNext() {
    if (!this.trUser || this.state === DROP || this.state === EMPTY) return;
    // A knock under way outlasts the change of turn; any other state still in play becomes ALIVE,
    // which the discard refusal relies on.
    if (this.state !== TOWIN) this.state = ALIVE;
    this.rummyCardBar.stopDealCardEffect();
  }

  onUserActive({ canPass, onlyStock }: Turn) {
    if (!this.trUser) return;
    const { cdStart, cdTime, actionRemainTime } = this.table.table;
    // The ring is shortened by the margin and its start shifted to match. With cdTime 15 and 10
    // seconds remaining, seconds is 14.5 and the start is cdStart - 4500 ms, so start plus length
    // still gives cdStart + 10 s.
    const seconds = cdTime - TIMEOUT_MARGIN;
    this.isActive = true;
    this.#canPass = false;
    this.playAudioEffect('myturn');
    if (!this.table.isOffline) {
      this.gameCore.gameMng.vibrate();
      // Input closes half a second before the remaining time is up. Offline there is no such
      // timer, and the turn stays open until a move or event ends it.
      scheduleOnce(this, this.onActiveTimeOut, actionRemainTime - TIMEOUT_MARGIN);
    }
    this.table.startCountDown(true, cdStart + 1000 * (actionRemainTime - seconds), seconds);
    // Before a resync he had already drawn.
    if (this.state !== TOWIN && this.hand.cards.length <= 10) {
      // The flag and the button are set together so that they can't disagree. While passing is
      // possible the stock stays closed, leaving only the upcard or the pass.
      this.#canPass = this.btnPass.node.active = canPass;
      this.table.piles.enable(!canPass, !onlyStock);
    }
    this.onHandChanged();
    // He may have moved cards since the server last heard of them.
    this.hand.sendDeclareTemp();
  }

  onActiveTimeOut() {
    this.isActive = false;
    // After a declaration the seat has already been put to rest, so only the flag is cleared.
    if (this.state !== DECALARE) this.#rest();
  }

  onUserSilent() {
    if (this.state === DECALARE) return;
    this.#rest();
    if (this.trUser) this.advice.hint = `${this.table.rivalName}'s turn`;
  }

  /** Nothing is for him to do. */
  #rest() {
    this.isActive = false;
    // A timer left over from this turn would otherwise cut a later one short.
    unschedule(this, this.onActiveTimeOut);
    this.table?.piles.disable();
    this.#hideButtons();
    this.advice.hint = '';
  }

  #hideButtons() {
    this.btnPass.node.active = this.btnGin.node.active = this.btnKnock.node.active = false;
  }

  // Drawing

  onBtnDrawClicked(fromStock: boolean) {
    // DRAW means that a draw or pass has been sent and not yet followed by a new turn, so a double
    // click sends one move.
    if (this.state === DRAW || !this.isActive) return;
    this.advice.hideTip();
    this.playAudioEffect(this.#canPass && !fromStock ? 'drawupcard' : 'draw');
    this.#leaveDraw();
    this.table.moves.draw(fromStock);
  }

  onBtnPassClicked() {
    if (this.state === DRAW || !this.isActive) return;
    this.advice.hideTip();
    this.playAudioEffect('pass');
    this.#leaveDraw();
    this.table.moves.pass(this.hand);
  }

  #leaveDraw() {
    this.state = DRAW;
    this.btnPass.node.active = false;
    this.table.piles.disable();
  }

  onUserPass(isTimeout: boolean) {
    if (isTimeout) this.#countTimeout();
  }

  land() {
    this.flight.land();
  }

  onUserDraw({ style, card, overtime }: Answer<'rummydraw'>) {
    if (!this.trUser) return;
    const { btnDraw1, btnDraw2 } = this.table.piles;
    // A discard from an earlier turn must not be compared with the next one; a skipped turn would
    // otherwise seem to replace it and take it back.
    this.#lastDiscardCard = null;
    // The card joins the hand only in the callback, after its flight from the pile named by style.
    this.flight.draw((style ? btnDraw1 : btnDraw2).node, this.#drawPlace, () => {
      const drawn = changeCardIndexToClient(card);
      if (drawn !== null) this.rummyCardBar.onUserDraw(drawn, !!overtime);
    });
  }

  /** A drawn card comes to the right end of the hand. */
  get #drawPlace() {
    // Slots count from 0, so index 10 of 11 is the last place: ten cards held plus the one drawn.
    const { x, y } = getSlot(10, 11);
    return this.rummyCardBar.node.convertTo(this.node, x, y);
  }

  // Discarding

  onBtnDiscardClicked(card: ClientCardId) {
    if (!this.hand.canDiscard) return this.#refuseDrop();
    if (this.#canPass && card === this.upCard)
      return this.advice.showTip('The upcard cannot be discarded.', 2);
    if (!this.hand.letGo(card)) return;
    this.advice.hideTip();
    this.playAudioEffect('discard');
    // Recorded before the move is sent, so that the server's answer finds a match and changes
    // nothing.
    this.#lastDiscardCard = card;
    this.state = DISCARD;
    this.#hideButtons();
    this.advice.hint = '';
    // The move goes out at once, whereas the card bar and the pile are updated when the card
    // lands.
    this.table.moves.discard(card, this.hand);
    this.#flyDiscard(card, () => {
      this.rummyCardBar.onUserDiscard(card);
      this.table.updateDiscard(card);
    });
  }

  #refuseDrop() {
    // After a click the state is DRAW until the server's answer is through, and a tip to draw
    // first would then be wrong.
    if (this.state !== ALIVE) return;
    if (this.isActive)
      this.advice.showTip(this.#canPass ? 'Take the upcard or pass first.' : 'Draw a card first.');
    // Whose own time has run out hears of it from the server.
    else if (this.table.table.nextID !== this.playerId)
      this.advice.showTip(`It is ${this.table.rivalName}'s turn.`);
  }

  #flyDiscard(card: ClientCardId, onLanded: () => void) {
    const from = this.rummyCardBar.takeOut(card);
    // If the card bar has no place to give for the card, the landing step runs at once, so hand
    // and pile are still updated.
    if (from) this.flight.discard(card, from, this.table.piles.btnDraw2.node, onLanded);
    else onLanded();
  }

  /** The server's discard. It differs when time ran out, or when the player's came too late. */
  onUserDiscard({ card: wireCard, overtime }: Answer<'rummydiscard'>) {
    if (!this.trUser) return;
    const card = changeCardIndexToClient(wireCard);
    // A match means that everything was done at the click. Otherwise, say he threw A but the
    // server played B: A leaves the pile and returns to the hand, then B goes out. With nothing
    // thrown here, only B is played.
    if (card !== this.#lastDiscardCard) {
      this.flight.land();
      if (this.#lastDiscardCard !== null) {
        this.table.takeBackDiscard();
        this.rummyCardBar.onUserDraw(this.#lastDiscardCard, false);
      }
      this.state = DISCARD;
      this.#lastDiscardCard = card;
      // The callback is empty because hand and pile are updated directly below. The flight is
      // started first, since it takes the card's place from the bar.
      if (overtime) this.#flyDiscard(card, () => {});
      this.rummyCardBar.onUserDiscard(card);
      this.table.updateDiscard(card);
    }
    if (overtime) this.#countTimeout();
  }

  // Knock and gin

  onBtnWinClicked() {
    const card = this.hand.getMaxScatterCard();
    if (!this.trUser || this.state === TOWIN || !this.isActive) return;
    // Letting the card go comes last, so a click refused by the checks above leaves the hand
    // untouched.
    if (card === null || !this.hand.letGo(card)) return;
    this.advice.hideTip();
    this.playAudioEffect('discard_last');
    this.state = TOWIN;
    this.#lastDiscardCard = card;
    this.#hideButtons();
    this.advice.hint = '';
    const from = this.rummyCardBar.takeOut(card) ?? { x: 0, y: 0 };
    // The knock is sent from the flight's first callback, not at the click; until then the TOWIN
    // state blocks a second one. The returned duration is kept for those who must wait for the
    // last card.
    this.lastDiscardAnimationTime = this.flight.knock(
      card,
      from,
      this.table.piles.btnDraw2.node,
      () => {
        this.table.moves.knock(card, this.hand);
        this.rummyCardBar.onUserDiscard(card, true);
      },
      () => this.#leaveTable(),
    );
  }

  /** Hand and piles make room for the reveal. */
  #leaveTable() {
    this.lblDeadwood.string = '';
    this.rummyCardBar.hideCardAction();
    this.table.piles.hide();
  }

  onUserTowin(data?: Heard<'rummytowin'>) {
    if (!this.trUser) return;
    // A cmd in the answer marks a refusal; without one the knock stands.
    if (data?.cmd) return this.#takeBackKnock();
    this.state = TOWIN;
    this.isActive = true;
    this.#hideButtons();
  }

  /** The server refuses: hand and turn are his again. */
  #takeBackKnock() {
    this.flight.stop();
    this.lastDiscardAnimationTime = 0;
    this.#lastDiscardCard = null;
    // Set before the cards come back, because in TOWIN neither an offer nor a hint would be shown.
    this.state = ALIVE;
    const { piles, table } = this.table;
    // Puts the piles back from the table's own record; an empty discard list gives null as the top
    // card.
    piles.settle(table.discardList.at(-1) ?? null, table.leftCards);
    this.rummyCardBar.recoverUserDiscard();
    this.advice.showTip('This knock does not count.', 2);
  }

  onUserDeclarewin({ result }: Declared) {
    if (!this.trUser) return;
    this.state = result ? DECALARE : DROP;
    this.#rest();
    this.rummyCardBar.finish();
  }

  onOtherDeclarewin({ result }: Declared) {
    // Only an explicit false counts as the other's failed declaration, after which this seat plays
    // on; a missing result does not.
    if (!this.trUser || this.state === DROP || result === false) return;
    this.#rest();
    this.state = DECALARE;
    this.hand.onOtherDeclarewin();
  }

  onUserDeclare() {
    if (!this.trUser || this.state === DROP) return;
    this.state = DECALARE;
    this.#rest();
  }

  onUserDrop() {
    this.state = DROP;
    this.#rest();
    this.rummyCardBar.finish();
  }

  // The end of a hand

  onRoundFinish() {
    // Ends the turn without touching cards or buttons, which are still needed for the reveal.
    this.isActive = false;
    this.#lastDiscardCard = null;
  }

  onUserShowIntegral({ knockId, playerLeave }: ShownRound) {
    if (!this.trUser) return;
    this.state = SHOWINTEGRAL;
    this.#rest();
    // After his own knock the hand leaves with the last card.
    if (knockId === this.playerId && !playerLeave) return;
    this.lblDeadwood.string = '';
    this.rummyCardBar.hideCardAction();
  }

  afterUserShowIntegral() {
    this.#rest();
    this.rummyCardBar.clear();
    this.lblDeadwood.string = '';
  }

  onRoundJIS(data: Answer<'rummyjis'>) {
    if (!this.trUser) return;
    this.flight.stop();
    this.#rest();
    this.upCard = changeCardIndexToClient(data.upcardCard);
    const own = Object.values(data.players).find(({ playerId }) => playerId === this.playerId);
    this.timeoutCount = own?.overtime ?? 0;
    // Cards in the answer rebuild the hand. Without them it is cleared only if the round has not
    // started; in a started round it is left as it is.
    if (Object.keys(data.cards).length > 0) {
      this.state = START;
      this.rummyCardBar.onRoundJIS(data, this.playerId);
    } else if (!data.isStart) this.rummyCardBar.clear();
  }

  #sort() {
    // A sort during the deal would move cards that are still being dealt.
    if (this.hand.inDealCardEffect || !SORTABLE.includes(this.state)) return;
    this.hand.resort();
    this.rummyCardBar.arrange();
  }

  // What he is told

  #countTimeout() {
    // Reached from both a timed-out pass and a timed-out discard, so each skipped turn counts
    // alike. The tip stays 5 seconds instead of the usual 2, being three lines long.
    this.timeoutCount++;
    const turns = this.timeoutCount === 1 ? 'turn' : 'turns';
    this.advice.showTip(
      "You turn has been skipped because you don't respond in time.\n" +
        `You have missed ${this.timeoutCount} ${turns} in this round.\n` +
        'You will lose the game on skipping 3 turns.',
      5,
    );
  }
}
