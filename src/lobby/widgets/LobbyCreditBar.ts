import { CURRENCY_KIND } from '#core/GameCore';
import { UIInfo } from '#data/UIInfo';
import { BalanceBar } from './BalanceBar';

export class LobbyCreditBar extends BalanceBar {
  static override readonly className: string = 'LobbyCreditBar';

  protected override readonly kind = CURRENCY_KIND.COINS;
  protected override readonly storePage = 0;
  protected override readonly videoPopup = UIInfo.AD_FREE_CHIP_POPUP;
  protected override readonly analyticsEvent = 'Open_CoinsStore';
}
