import { giftNames } from '#art/social';
import { unlockTableDesign } from '#core/suits/ownership';
import { getTableDesignId } from '#rules/features/suits';
import { Command } from '#data/Command';
import { delay, moveTo, runAction, scaleTo } from '#engine/actions';
import { backOut, quadOut } from '#engine/easing';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import { BaseUI } from '#framework/ui/BaseUI';
import { ITarvel } from '#network/ITarvel';

/** Shows the benefits of a new VIP level on a single card. */
export class RezUrideVIPLevelUpView extends BaseUI {
  static override readonly className: string = 'RezUrideVIPLevelUpView';

  left!: Node;
  right!: Node;
  icon!: Picture;
  smallIcon!: Picture;
  gift!: Picture;
  coinsLabel!: Label;
  /** Pictures of the table scene and the card back that the VIP level unlocks. */
  suitPictures!: readonly Picture[];
  claim!: Node;

  override initComplete() {
    super.initComplete();
    for (const node of [this.icon.node, this.right, this.claim]) node.scale = 0.01;
    runAction(this.icon.node, delay(0.5), scaleTo(0.3, 1, 1, backOut));
    runAction(this.left, delay(1.5), moveTo(0.3, -275, 40, quadOut));
    for (const node of [this.right, this.claim]) runAction(node, delay(1.8), scaleTo(0.2, 1, 1, backOut));
  }

  refreshShowingVipReward(level: number) {
    const levelConfig = this.gameCore.gameMng.catalog.vipConfig[level];
    this.icon.frame = `vip/${level - 1}`;
    this.smallIcon.frame = `vip-small/${level - 1}`;
    if (!levelConfig) return;
    this.gift.frame = levelConfig.gift1 ? `gift/${giftNames[levelConfig.gift1 - 1]}` : '';
    this.coinsLabel.string = `${levelConfig.giftcount ?? 0} coins from each friend`;
    const designId = levelConfig.scene ? getTableDesignId(levelConfig.scene) : 0;
    this.suitPictures[0]!.node.parent!.active = designId > 0;
    if (!designId) return;
    this.suitPictures[0]!.frame = `outfit/scene-${levelConfig.scene}`;
    this.suitPictures[1]!.frame = `outfit/back-${levelConfig.cardback}`;
    unlockTableDesign(this.gameCore, designId);
  }

  override closeUI(isSoundOn = true) {
    if (this.isClosed) return;
    const { uiMng } = this.gameCore;
    super.closeUI(isSoundOn);
    // Notify the lobby if the player has a VIP level that the lobby has not celebrated yet.
    const { vip = 0, vipLastValue = null } = ITarvel.getCurPlayer()?.trProfile ?? {};
    if (vipLastValue !== null && vipLastValue < vip) uiMng.dispatch(Command.UI_CMD_VIP_CHANGE);
  }
}
