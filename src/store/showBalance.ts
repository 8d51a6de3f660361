import type { CURRENCY_KIND } from '#core/GameCore';
import { Command } from '#data/Command';
import type { Money } from '#framework/pieces/money';
import type { BaseUI } from '#framework/ui/BaseUI';

const CHANGES = [Command.UI_CMD_CHIPS_CHANGE, Command.UI_CMD_GEMS_CHANGE, Command.UI_CMD_TOKENS_CHANGE];

/** What the player has, as long as the view is open. Coins that fly meanwhile end there. */
export function showBalance(view: BaseUI, money: Money, kind: CURRENCY_KIND) {
  const { gameMng, uiMng } = view.gameCore;
  const { balances } = gameMng;
  balances.addBar(kind, money.icon);
  money.amount = balances.shown(kind);
  for (const change of CHANGES) uiMng.addListener(change, view, () => money.countTo(balances.shown(kind)));
}
