import { Command } from '#data/Command';
import type { UserManager } from '../UserManager';
import { toReward } from './prizes';
import { showRewards } from './showRewards';

/** Shows a quest's rewards one after the other, once the player has claimed them. */
export function trackQuestRewards(userMng: UserManager) {
  const { gameCore } = userMng;
  const { uiMng } = gameCore;
  uiMng.addAnswerListener('claimnewtask', userMng, ({ i: groupId }) => {
    const quests = userMng.myself?.xmasProfile;
    const group = Object.values(quests?.arrTask ?? {}).findLast(({ id }) => id === groupId);
    if (!quests || !group?.reward.length) return;
    uiMng.dispatch(Command.UI_CMD_NEW_CUSTOMIZE_CHANGED);
    // The Christmas quest shows its rewards in its own views.
    if (quests.isFlower) showRewards(gameCore, group.reward.flatMap(toReward));
  });
}
