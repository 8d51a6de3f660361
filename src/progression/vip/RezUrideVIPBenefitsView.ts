import { Command } from '#data/Command';
import type { Label } from '#engine/label';
import type { Picture } from '#engine/picture';
import { BaseUI } from '#framework/ui/BaseUI';
import type { S2C_VIP } from '#network/protocol/generated/messages';
import { ITarvel } from '#network/ITarvel';
import { GameUtils } from '#framework/util/GameUtils';

/** Columns of the table. `format` returns a column's text for a VIP level. */
export const COLUMNS: readonly { readonly name: string; format(row: S2C_VIP): string }[] = [
  { name: 'VIP POINTS', format: ({ point }) => GameUtils.formatNumber(point) },
  { name: 'WHEEL MULTIPLE', format: ({ wheels }) => `x${wheels ?? 1}` },
  { name: 'ONLINE BONUS', format: ({ onlinebonus }) => `+${onlinebonus ?? 0}%` },
  { name: 'FRIENDS COINS', format: ({ giftcount }) => String(giftcount ?? 0) },
  { name: 'BUYING COINS', format: ({ buying }) => `+${buying ?? 0}%` },
];

/** A table with the benefits of each VIP level. */
export class RezUrideVIPBenefitsView extends BaseUI {
  static override readonly className: string = 'RezUrideVIPBenefitsView';

  pointsLabel!: Label;
  /** Rows of the table, indexed by VIP level. */
  rows!: readonly { readonly background: Picture; readonly labels: readonly Label[] }[];

  override initComplete() {
    super.initComplete();
    this.#refresh();
    this.gameCore.uiMng.addListener(Command.UI_CMD_VIP_LEVELS_LOADED, this, this.#refresh);
  }

  #refresh() {
    const { vipConfig, vipBenefits } = this.gameCore.gameMng.catalog;
    const { vip = 0, vip1 = 0 } = ITarvel.getCurPlayer()?.trProfile ?? {};
    this.pointsLabel.string = GameUtils.formatNumber(vip1 + (vipBenefits.point ?? 0));
    this.rows.forEach(({ background, labels }, level) => {
      background.frame = level === vip ? 'kit/row-chosen' : 'kit/row';
      const row = vipConfig[level];
      if (row) labels.forEach((label, column) => (label.string = COLUMNS[column]!.format(row)));
    });
  }
}
