import { growAfterDelay } from '#core/rewards/growAfterDelay';
import { getSuitItemIds, LEVEL_DESIGNS } from '#rules/features/suits';
import { UIInfo } from '#data/UIInfo';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import type { Skeleton } from '#engine/skeleton/skeleton';
import type { TextButton } from '#framework/pieces/buttons';
import { BaseUI } from '#framework/ui/BaseUI';

/** Names of the items in a table design, indexed by kind. */
const ITEM_NAMES = ['Scene', 'Deck', 'Gin'];
const GIN_EFFECT = 2;

/** Shows a new table design or a part of it, and leads to the profile, where the player can use it. */
export class RezUrideHalloweenRewardView extends BaseUI {
  static override readonly className: string = 'RezUrideHalloweenRewardView';

  override canClose = false;

  mainSpine!: Skeleton;
  rewardPanel!: Node;
  rewardIcon!: Picture;
  contentLabel!: Label;
  applyBtn!: TextButton;
  #effectId = 1;

  override initComplete() {
    super.initComplete();
    this.mainSpine.play('animation');
    this.mainSpine.queue('animation2', true);
    this.gameCore.gameMng.playAudioEffect('fly_reward');
    growAfterDelay(this.rewardPanel, () => (this.canClose = true));
    growAfterDelay(this.applyBtn.node);
    growAfterDelay(this.contentLabel.node);
  }

  /** Shows a whole table design. `index` is its position among the designs that players get for reaching new levels. */
  setRewardIndex(index: number, effectId: number) {
    const designId = LEVEL_DESIGNS[index];
    if (designId) this.rewardIcon.frame = `outfit/scene-${getSuitItemIds(designId)[0]}`;
    this.#effectId = effectId;
  }

  /** Shows a single item from a festival's table design. All items in such a design have the same id. */
  setRewardType(itemKind: number, itemId: number, picture?: string) {
    if (picture) this.rewardIcon.frame = picture;
    if (ITEM_NAMES[itemKind]) {
      this.contentLabel.string = `You just got a ${ITEM_NAMES[itemKind]}, you can\napply it from the profile page.`;
      this.applyBtn.label.string = 'CHECK NOW';
    }
    this.#effectId = itemId;
  }

  onBtnApplyClicked() {
    if (!this.canClose) return;
    const profile = this.gameCore.uiMng.openUI(UIInfo.MYSELF_PLAYER_INFO);
    profile?.openToCustomize(GIN_EFFECT, this.#effectId);
    if (profile) this.keepQueueWaitingFor(profile);
    this.closeUI();
  }
}
