import type { FacebookIcon } from '#core/avatars/FacebookIcon';
import { changeCardIndexToClient } from '#data/cards';
import { USER_STATE } from '#data/VornixConfig';
import { delay, runAction, scaleTo, sequence } from '#engine/actions';
import { backOut } from '#engine/easing';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { GameUtils } from '#framework/util/GameUtils';
import { BaseComponent } from '#framework/ui/RootComponent';
import type { Money } from '#framework/pieces/money';
import type { RezUridePokerCard } from '#game/hand/RezUridePokerCard';
import type { GiftPlace } from '#game/table/gifts/GiftPlace';
import { getCurrentPlayer, getCurrentTable } from '../currentRecords';
import type { TableUser } from '../users';

const SHADED_COLOR = 0x8a80b8;
const WHITE = 0xffffff;

/** A seat at a three-card table: the player, their three cards and their last action. */
export class ThreeCardSeat extends BaseComponent {
  static override readonly className: string = 'ThreeCardSeat';

  /** The seat's position on the screen. 0 is the logged-in player's own seat. */
  seatId = 0;
  playerId = 0;
  trUser: TableUser | null = null;

  avatar!: FacebookIcon;
  lblName!: Label;
  chips!: Money;
  lblState!: Label;
  cards!: readonly RezUridePokerCard[];
  /** Light around the player whose turn it is. */
  turnMark!: Node;
  bankerMark!: Node;
  /** Marks the player who has won the most. */
  crown!: Node;
  gifts!: GiftPlace;
  #arrivedCardCount = 0;

  get partner() {
    return this;
  }

  onUserSitDown(user: TableUser) {
    this.trUser = user;
    this.gifts.trUser = user;
    this.onUserRefresh();
  }

  onUserStandUp() {
    this.trUser = this.gifts.trUser = null;
    this.onUserRefresh();
  }

  onUserRefresh() {
    const { trUser } = this;
    this.node.active = trUser !== null;
    if (!trUser) return;
    this.avatar.initWithTarvelUser(trUser);
    this.lblName.string = GameUtils.formatName(trUser.strTRName);
    this.onUserUpdate();
    this.#showPlayerState();
  }

  onUserUpdate() {
    const role = this.trUser?.role;
    if (role) this.chips.countTo(this.trUser!.nChips + role.chipsWin);
  }

  updateGameCrown() {
    this.crown.active = !!this.trUser && !!getCurrentTable()?.isCurRoomWinBiggest(this.trUser.strTRID);
  }

  setBanker(isBanker: boolean) {
    this.bankerMark.active = isBanker;
  }

  onRoundReady() {
    this.#arrivedCardCount = 0;
    for (const card of this.cards) card.node.active = false;
    this.onUserSilent();
    this.setBanker(false);
    this.#showStateText('');
    this.#setShaded(false);
  }

  /** Shows the next dealt card, face down. */
  onCardArrived() {
    const card = this.cards[this.#arrivedCardCount];
    this.#arrivedCardCount++;
    if (!card) return;
    card.node.active = true;
    card.show(null);
  }

  onRoundRefresh() {
    this.#arrivedCardCount = this.cards.length;
    const isPlaying = this.trUser?.role?.isRoundPartner() ?? false;
    for (const card of this.cards) card.node.active = isPlaying;
    this.#showCards();
    this.#showPlayerState();
  }

  onUserActive() {
    this.turnMark.active = true;
  }
  onUserSilent() {
    this.turnMark.active = false;
  }

  onUserBet(stake = this.trUser?.role?.lastBetStake ?? 0) {
    this.onUserUpdate();
    if (stake) this.#showStateText(GameUtils.formatNumberWithRules(stake));
  }

  onUserSee() {
    this.#showCards();
    this.#showPlayerState();
  }

  /** Called after another player's move because it can change the state shown at this seat. */
  onOtherUpdate() {
    this.#showPlayerState();
  }

  onUserSide() {
    this.#showStateText('Side show');
  }
  onUserSideWin() {
    this.#showStateText('Better hand');
  }
  onUserSideLose() {
    this.#showStateText('Lower hand');
  }
  onUserSidePack() {
    this.onUserPack();
  }

  onUserPack() {
    this.#showPlayerState();
    this.#setShaded(true);
  }

  onUserShow() {
    for (const card of this.cards) card.node.active = true;
    this.#showCards(true);
  }

  onUserWin() {
    this.#showStateText('Winner');
    runAction(this.avatar.node, scaleTo(0.2, 1.15, 1.15, backOut), sequence(delay(0.5), scaleTo(0.2, 1)));
  }
  onUserLose() {
    this.#setShaded(true);
  }

  /** Called when a prize flies from the pot to this seat. */
  onUserAwards() {
    this.onUserUpdate();
  }

  onRoundFinish() {
    this.onUserUpdate();
  }

  /** Shows the player's cards. Other players' cards stay face down unless `isRevealed` is set. */
  #showCards(isRevealed = false) {
    const role = this.trUser?.role;
    if (!role) return;
    const isOwn = this.trUser!.userId === getCurrentPlayer()?.userId;
    this.cards.forEach((card, index) => {
      const cardId = role.arrCard[index];
      card.show(cardId === undefined || !(isOwn || isRevealed) ? null : changeCardIndexToClient(cardId));
    });
  }

  #showPlayerState() {
    const role = this.trUser?.role;
    this.#showStateText(role?.getStateText() ?? '');
    this.#setShaded(role?.state === USER_STATE.PACKED);
  }

  #showStateText(text: string) {
    this.lblState.string = text;
    this.lblState.node.parent!.active = text !== '';
  }

  #setShaded(isShaded: boolean) {
    for (const { cardSprite } of this.cards) cardSprite.node.color = isShaded ? SHADED_COLOR : WHITE;
    this.avatar.node.opacity = isShaded ? 150 : 255;
  }
}
