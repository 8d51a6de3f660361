import { Command } from '#data/Command';
import type { S2C_Reward } from '#network/protocol/generated/messages';
import type { Heard } from '#network/protocol/types';
import type { UserManager } from '../UserManager';
import { TIMED_REWARDS, toPrize } from './prizes';
import { showRewards } from './showRewards';

export const days = (count: number) => (count <= 1 ? `${count}Day` : `${count}Days`);

export const toReward = ({ type, count }: S2C_Reward) =>
  toPrize(type, count, TIMED_REWARDS.includes(type) ? days(count) : undefined)?.reward ?? [];

/** What a quest has brought shows piece by piece. */
export function followQuests(userMng: UserManager) {
  const { gameCore } = userMng;
  const { uiMng } = gameCore;
  uiMng.addListener('claimnewtask', userMng, (answer: Heard<'claimnewtask'>) => {
    const quests = userMng.myself?.xmasProfile;
    if (answer.cmd || !quests) return;
    const group = Object.values(quests.arrTask).findLast(({ id }) => id === answer.i);
    if (!group?.reward.length) return;
    uiMng.dispatch(Command.UI_CMD_NEW_CUSTOMIZE_CHANGED);
    // The Christmas quest has views of its own for that.
    if (quests.isFlower) showRewards(gameCore, group.reward.flatMap(toReward));
  });
}
