import { sendRequest } from '#core/requests';
import type { FacebookIcon } from '#core/avatars/FacebookIcon';
import { CURRENCY_CODE } from '#data/payment';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Money } from '#framework/pieces/money';
import { BaseUI } from '#framework/ui/BaseUI';
import { findAvatarLock, type AvatarLock } from './findAvatarLock';

/** A popup that sells an avatar, or shows the level at which the player gets it for free. */
export class HeadIconUnlockView extends BaseUI {
  static override readonly className: string = 'HeadIconUnlockView';

  facebookIcon!: FacebookIcon;
  chipPanel!: Node;
  prices!: Readonly<Record<'coin' | 'gem-stone', Money>>;
  unlockButton!: Node;
  levelPanel!: Node;
  lockLevelLabel!: Label;
  okButton!: Node;
  iconIndex = 0;
  #lock: AvatarLock | null = null;

  setProperty(avatarId: number) {
    this.iconIndex = avatarId;
    const lock = findAvatarLock(avatarId, this.gameCore);
    this.#lock = lock;
    this.facebookIcon.updateIconByIconId(avatarId);
    const isSold = !!lock && 'price' in lock;
    this.chipPanel.active = isSold;
    this.unlockButton.active = isSold;
    this.levelPanel.active = !isSold;
    this.okButton.active = !isSold;
    if (lock && 'level' in lock) this.lockLevelLabel.string = `Level ${lock.level}`;
    for (const [currency, price] of Object.entries(this.prices)) {
      price.node.active = isSold && lock.currency === currency;
      if (isSold) price.amount = lock.price;
    }
  }

  /** Buys the avatar. If the player cannot pay, an offer opens over this popup instead. */
  onUnlockClick() {
    const lock = this.#lock;
    if (!lock || !('price' in lock)) return;
    const { gameMng } = this.gameCore;
    const isCoins = lock.currency === 'coin';
    if (!(isCoins ? gameMng.hasEnoughChips2(lock.price) : gameMng.hasEnoughDiamond(lock.price))) return;
    const type = isCoins ? CURRENCY_CODE.COINS : CURRENCY_CODE.DIAMONDS;
    if (sendRequest('unlockicons', { id: this.iconIndex, type })) this.closeUI();
  }
}
