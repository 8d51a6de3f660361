import { findItem, ownsItem, ownsTableDesign } from '#core/suits/ownership';
import { UIInfo } from '#data/UIInfo';
import { ITarvel } from '#network/ITarvel';
import { Command } from '#data/Command';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { RezUrideCustomizeInnerItem } from '#progression/suits/RezUrideCustomizeInnerItem';
import type { SuitOffer } from '#progression/suits/SuitOffer';
import { BaseComponent } from '#framework/ui/RootComponent';
import { getSuitItemIds } from '#rules/features/suits';

const FIRST_SUIT = 6;
const CHRISTMAS = 10;

/** One item of a table design. Shows its price until the player owns it. */
export class RezUrideCustomizeSuitInnerItem extends RezUrideCustomizeInnerItem {
  static override readonly className: string = 'RezUrideCustomizeSuitInnerItem';

  diamongLabel!: Label;
  ownedNode!: Node;

  override setItemId(itemId: number) {
    super.setItemId(itemId);
    const isOwned = ownsItem(this.gameCore, this.typeId, itemId);
    this.ownedNode.active = isOwned && !this.usedNode.active;
    this.diamongLabel.node.parent!.active = !isOwned;
    this.diamongLabel.string = String(findItem(this.gameCore, this.typeId, itemId)?.diamond ?? 0);
  }
}

/** A table design in one row: its three items, and the buttons that buy and apply them. */
export class RezUrideCustomizeSuitItem extends BaseComponent {
  static override readonly className: string = 'RezUrideCustomizeSuitItem';

  /** Number of the row, from 1 to 5. Row 1 shows the table design with id 6. */
  suitId = 1;
  items!: readonly RezUrideCustomizeSuitInnerItem[];
  offer!: SuitOffer;
  /** Opens the quests that award the Christmas table design. */
  jumpBtn!: Node;

  get #shownDesignId() {
    return FIRST_SUIT - 1 + this.suitId;
  }

  override initComplete() {
    this.offer.onChange = () => this.gameCore.uiMng.dispatch(Command.UI_CMD_SUIT_APPLY);
    // When the player applies the table design of another row, this row has to be updated too.
    this.gameCore.uiMng.addListener(Command.UI_CMD_SUIT_APPLY, this, this.setSuitConfig);
    this.setSuitConfig();
  }

  setSuitConfig() {
    const itemIds = getSuitItemIds(this.#shownDesignId);
    const areItemsKnown = itemIds.every((id, kind) => findItem(this.gameCore, kind, id));
    this.node.active = areItemsKnown;
    if (!areItemsKnown) return;
    for (const item of this.items) item.setItemId(itemIds[item.typeId]!);
    this.offer.show(this.#shownDesignId);
    const isOpen = ITarvel.getCurPlayer()?.xmasProfile.isOpen ?? false;
    this.jumpBtn.active =
      this.#shownDesignId === CHRISTMAS && isOpen && !ownsTableDesign(this.gameCore, this.#shownDesignId);
  }

  onJumpBtnClk() {
    const { uiMng } = this.gameCore;
    ITarvel.sendMsg('christmas');
    uiMng.openUI(UIInfo.GIN_XMAS_MAIN_POPUP);
    uiMng.closeUI(UIInfo.MYSELF_PLAYER_INFO);
  }
}
