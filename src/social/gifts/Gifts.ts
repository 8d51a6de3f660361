import type { FacebookIcon } from '#core/avatars/FacebookIcon';
import { CURRENCY_KIND } from '#core/GameCore';
import { Command } from '#data/Command';
import { GIFTS, VIP_GIFTS } from '#data/gifts';
import { scheduleOnce } from '#engine/schedule';
import type { Toggle } from '#engine/toggle';
import type { Money } from '#framework/pieces/money';
import { BaseUI } from '#framework/ui/BaseUI';
import type { List } from '#framework/widgets/List';
import { ITarvel } from '#network/ITarvel';
import type { GiftOffer } from './GiftItem';

/** The popup where a player chooses a gift for others at the table. */
export class Gifts extends BaseUI {
  static override readonly className: string = 'Gifts';

  imgReceiver!: FacebookIcon;
  list!: List<GiftOffer>;
  toggleAll!: Toggle;
  coins!: Money;
  #receiverId = '';

  override initComplete() {
    super.initComplete();
    this.gameCore.gameMng.balances.showBalance(CURRENCY_KIND.COINS, this.coins);
    // The prices may arrive while the popup is open. Wait a moment because this listener is called before the table has
    // stored them.
    this.gameCore.uiMng.addListener('giftprice', this, () => scheduleOnce(this, this.#showGifts));
    this.gameCore.uiMng.addListener(Command.UI_CMD_VIP_CHANGE, this, this.#showGifts);
    this.#showGifts();
  }

  setReceiverID(userId: string) {
    const receiver = ITarvel.getCurTable()?.getUserWithUserID(userId);
    this.#receiverId = userId;
    if (receiver) this.imgReceiver.initWithTarvelUser(receiver);
  }

  /**
   * Lists the special gifts up to the player's VIP level first, then the common gifts, then the special gifts of higher
   * levels.
   */
  #showGifts() {
    const vipLevel = Math.min(ITarvel.getCurPlayer()?.vip ?? 0, VIP_GIFTS.length);
    const createOffer = (id: number, vip = 0): GiftOffer => ({
      id,
      vip,
      isLocked: vip > vipLevel,
      price: this.gameCore.gameMng.getPriceOfGift(id),
    });
    const specialGifts = VIP_GIFTS.map((id, index) => createOffer(id, index + 1));
    this.list.data = [
      ...specialGifts.slice(0, vipLevel),
      ...GIFTS.map((id) => createOffer(id)),
      ...specialGifts.slice(vipLevel),
    ];
  }

  onGiftClicked({ id, price, isLocked }: GiftOffer) {
    const { gameMng } = this.gameCore;
    if (isLocked || price < 0 || !gameMng.hasEnoughChips(price)) return;
    if (gameMng.sendGift(this.#receiverIds, id, price)) this.closeUI();
  }

  get #receiverIds() {
    if (!this.toggleAll.isChecked) return [Number(this.#receiverId)];
    const playerId = ITarvel.getCurPlayer()?.userId;
    const otherUsers = (ITarvel.getCurTable()?.getUserList() ?? []).filter(
      ({ userId, rummyrole }) => userId !== playerId && !rummyrole?.isWatcher(),
    );
    return otherUsers.map(({ userId }) => Number(userId));
  }
}
