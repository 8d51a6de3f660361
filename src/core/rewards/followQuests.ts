import { Command } from '#data/Command';
import { GameUtils } from '#framework/util/GameUtils';
import type { S2C_Reward } from '#network/protocol/generated/messages';
import type { Heard } from '#network/protocol/types';
import { getSuitItemIds } from '../outfit/suits';
import type { UserManager } from '../UserManager';
import { TIMED_ITEM, type Reward } from './showReward';
import { showRewards } from './showRewards';

export const days = (count: number) => (count <= 1 ? `${count}Day` : `${count}Days`);

const suit = (id: number): Reward => ({
  kind: 'picture',
  picture: `outfit/scene-${getSuitItemIds(id)[0]}`,
  scale: 1.9,
});

/** By the server's numbers of what quests can bring. */
const REWARDS: Partial<Record<number, (count: number) => Reward>> = {
  1: (count) => ({ kind: 'coins', text: GameUtils.formatNumberWithRules(count) }),
  2: (count) => ({ kind: 'diamonds', text: GameUtils.formatNumberWithRules(count) }),
  3: (count) => ({ kind: 'time', text: days(count), item: TIMED_ITEM.AUTO_SORT }),
  4: (count) => ({ kind: 'time', text: days(count), item: TIMED_ITEM.PRIVATE }),
  5: suit,
  9: suit,
};

const toReward = ({ type, count }: S2C_Reward) => REWARDS[type]?.(count) ?? [];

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
