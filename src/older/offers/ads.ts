import { sendRequest } from '#core/requests';
import type { Label } from '#engine/label';
import type { Picture } from '#engine/picture';
import { screen } from '#engine/screen';
import { scheduleOnce } from '#engine/schedule';
import { loader2 } from '#framework/loader/VXLoader2';
import { BaseUI } from '#framework/ui/BaseUI';
import { GameUtils } from '#framework/util/GameUtils';
import { IAds } from '#platform/ads/IAds';

/** Delay in seconds before the popup closes after a tap on the ad, so the player can see where the tap leads. */
const CLOSE_DELAY = 0.3;

/** A native ad, which the game draws itself with pictures and text from the ad network. */
export class AdNativePopUp extends BaseUI {
  static override readonly className: string = 'AdNativePopUp';

  titleLabel!: Label;
  descLabel!: Label;
  /** The ad's pictures, loaded from the web. Each fills its parent node. */
  icon!: Picture;
  cover!: Picture;

  override initComplete() {
    super.initComplete();
    const ad = IAds.getAdJson(IAds.AD_NATIVE);
    if (!ad) return this.closeUI();
    this.titleLabel.string = ad.title;
    this.descLabel.string = ad.body;
    IAds.showAd(IAds.AD_NATIVE, () => scheduleOnce(this, this.closeUI, CLOSE_DELAY));
    this.#loadPicture(this.icon, ad.icon);
    this.#loadPicture(this.cover, ad.cover);
    for (const { node: pictureNode } of [this.icon, this.cover]) {
      const parentNode = pictureNode.parent!;
      const { x, y } = parentNode.convertToScene(parentNode.left, parentNode.bottom + parentNode.height);
      IAds.addClickArea(x + screen.width / 2, screen.height / 2 - y, parentNode.width, parentNode.height);
    }
  }

  #loadPicture(picture: Picture, url: string) {
    if (!url) return;
    loader2.load(url, 'picture', (error) => {
      if (error || this.isDestroyed) return;
      const { width, height } = picture.node.parent!;
      picture.frame = url;
      picture.node.setSize(width, height);
    });
  }

  override closeUI() {
    if (this.isClosed) return;
    super.closeUI();
    IAds.closeAd(IAds.AD_NATIVE);
    IAds.loadAd(IAds.AD_NATIVE);
  }
}

/** Shows the coins that the player gets for an ad, with a button to claim them. */
export class LuckyCoinPopUp extends BaseUI {
  static override readonly className: string = 'LuckyCoinPopUp';

  amountLabel!: Label;
  #claimToken = '';

  override setInitData({ chipload, amount }: { chipload: string; amount: number }) {
    this.#claimToken = chipload;
    this.amountLabel.string = GameUtils.formatNumberWithRules(amount);
  }

  onClaimClk() {
    if (sendRequest('claimnativeAd', { i: this.#claimToken })) this.closeUI();
  }
}
