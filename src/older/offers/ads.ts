import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { screen } from '#engine/screen';
import { scheduleOnce } from '#engine/schedule';
import { BaseUI } from '#framework/ui/BaseUI';
import { IAds } from '#platform/ads/IAds';
import { ITarvel } from '#network/ITarvel';

/** The player sees where his tap leads before the panel goes. */
const AFTER_TAP = 0.3;

/** An ad that the game draws itself, from pictures and words of the network. */
export class AdNativePopUp extends BaseUI {
  static override readonly className: string = 'AdNativePopUp';

  titleLabel!: Label;
  descLabel!: Label;
  /** Their pictures come from the web: the app lays them over these. */
  icon!: Node;
  cover!: Node;

  override initComplete() {
    super.initComplete();
    const ad = IAds.getAdJson(IAds.AD_NATIVE);
    if (!ad) return this.closeUI();
    this.titleLabel.string = ad.title;
    this.descLabel.string = ad.body;
    IAds.showAd(IAds.AD_NATIVE, () => scheduleOnce(this, this.closeUI, AFTER_TAP));
    for (const node of [this.icon, this.cover]) {
      const { x, y } = node.toScene(node.left, node.bottom + node.height);
      IAds.addClickArea(x + screen.width / 2, screen.height / 2 - y, node.width, node.height);
    }
  }

  override closeUI() {
    if (this.isClosed) return;
    super.closeUI();
    IAds.closeAd(IAds.AD_NATIVE);
    IAds.loadAd(IAds.AD_NATIVE);
  }
}

/** Coins for looking at an ad. */
export class LuckyCoinPopUp extends BaseUI {
  static override readonly className: string = 'LuckyCoinPopUp';

  amountLabel!: Label;
  #chipload = '';

  override setInitData({ chipload, amount }: { chipload: string; amount: number }) {
    this.#chipload = chipload;
    this.amountLabel.string = String(amount);
  }

  onGetClk() {
    ITarvel.sendMsg('claimnativeAd', { i: this.#chipload });
    this.closeUI();
  }
}
