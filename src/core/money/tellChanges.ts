import { Command } from '#data/Command';
import { UIInfo } from '#data/UIInfo';
import { CHIPS_FLY_COMMAND, CHIPS_REWARD_VIEW_COMMAND, DIAMOND_FLY_COMMAND } from '#data/VornixConfig';
import { GameUtils } from '#framework/util/GameUtils';
import { LogUtil } from '#framework/util/LogUtil';
import type { TarvelProfile } from '#model/TarvelProfile';
import { ITarvel } from '#network/ITarvel';
import type { UserVariables } from '#network/protocol/events';
import type { GameCore } from '../GameCore';
import { showReward } from '../rewards/showReward';

/** In a game coins are lost to the table, which shows that itself; with one of these open they are spent. */
const SHOPS = [
  UIInfo.STORE,
  UIInfo.BROKE,
  UIInfo.GIFTS,
  UIInfo.CHIPS_NOT_ENOUGH_TWO_ITEM,
  UIInfo.DIAMOND_NOT_ENOUGH_TWO_ITEM,
];

/** The screens hear what has changed of the player. His record has taken it already. */
export function tellChanges(
  gameCore: GameCore,
  profile: TarvelProfile,
  changed: readonly (keyof UserVariables)[],
) {
  const { uiMng, userMng } = gameCore;
  const { isInGame } = uiMng;
  const { nChips, nChipsLastChange: coins, nGems, nGemsLastChange: gems } = profile;
  const coinChange = { final: nChips, change: coins };

  const tell: Partial<Record<keyof UserVariables, () => void>> = {
    i: () => uiMng.dispatch(Command.UI_CMD_HEAD_ICON_CHANGE),
    idg: () => uiMng.dispatch(Command.UI_CMD_HSM_CHANGE),
    ino: () => uiMng.dispatch(Command.UI_CMD_NOTIFICATION_CHANGE),
    vip: () => uiMng.dispatch(Command.UI_CMD_VIP_CHANGE),
    cp() {
      LogUtil.debug('UserManager', `Current Chips:${nChips} ChipsLastChange:${coins}`);
      // The view of the new levels counts up by itself.
      if (userMng?.levelUpReward.length && !isInGame) return;
      if (CHIPS_FLY_COMMAND.includes(ITarvel.lastMsgName)) {
        uiMng.dispatch(Command.UI_CMD_CHIPS_CHANGE_FOR_FLY, coinChange);
        return;
      }
      const isReward = coins > 0 && CHIPS_REWARD_VIEW_COMMAND.includes(ITarvel.lastMsgName);
      const text = GameUtils.formatNumberWithRules(coins);
      if (isReward && showReward(gameCore, { kind: 'coins', text })) return;
      if (coins > 0 || (isInGame ? SHOPS.some((shop) => uiMng.isPopUpByUIKey(shop)) : coins < 0))
        uiMng.dispatch(Command.UI_CMD_CHIPS_CHANGE, coinChange);
    },
    dia() {
      if (!DIAMOND_FLY_COMMAND.includes(ITarvel.lastMsgName))
        uiMng.dispatch(Command.UI_CMD_GEMS_CHANGE, { final: nGems, change: gems });
    },
  };
  for (const name of changed) {
    LogUtil.debug('UserManager', `User variables change,key:${name}`);
    tell[name]?.();
  }
}
