import { growAfterDelay } from '#core/rewards/growAfterDelay';
import { getSuitItemIds } from '#rules/features/suits';
import { UIInfo } from '#data/UIInfo';
import type { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import type { TextButton } from '#framework/pieces/buttons';
import { BaseUI } from '#framework/ui/BaseUI';

/** The kind of item to select in the profile: gin effects. */
const GIN_EFFECT = 2;

/** Shows the table design that the player has received for watching a video. */
export class RezUrideGetSuitByVideoRewardView extends BaseUI {
  static override readonly className: string = 'RezUrideGetSuitByVideoRewardView';

  override canClose = false;
  picture!: Picture;
  /** The card that shows the table design. Like the button, it appears after the window has opened. */
  rewardPanel!: Node;
  applyBtn!: TextButton;
  #effectId = 0;

  override onLoad() {
    super.onLoad();
    const allowClosing = () => (this.canClose = true);
    for (const node of [this.rewardPanel, this.applyBtn.node]) growAfterDelay(node, allowClosing);
  }

  /**
   * `index` is the design's position among all table designs, starting at 0. `effectId` is the id of its gin effect.
   */
  setRewardIndex(index: number, effectId: number) {
    this.picture.frame = `outfit/scene-${getSuitItemIds(index + 1)[0]}`;
    this.#effectId = effectId;
  }

  onBtnApplyClicked() {
    if (!this.canClose) return;
    this.gameCore.uiMng.openUI(UIInfo.MYSELF_PLAYER_INFO)?.openToCustomize(GIN_EFFECT, this.#effectId);
    this.closeUI();
  }
}
