import { QUEST_STATE } from '#rules/events/quests';
import type { QuestGroup, XmasProfile } from '#model/events/XmasProfile';

const { RUNNING, COMPLETE, CLAIMED } = QUEST_STATE;

export interface Quests {
  readonly groups: readonly QuestGroup[];
  readonly currentGroup: QuestGroup;
  /** Index of the current group. Equals the number of groups once the player has claimed all rewards. */
  readonly groupIndex: number;
}

/** Returns the groups of quest tasks and the player's current group. Null if the server has not sent any groups yet. */
export function readQuests({ arrTask }: XmasProfile): Quests | null {
  const groups = Object.values(arrTask);
  const groupIndex = groups.findIndex(({ state }) => state === RUNNING || state === COMPLETE);
  if (groupIndex >= 0) return { groups, currentGroup: groups[groupIndex]!, groupIndex };
  const lastClaimed = groups.findLast(({ state }) => state === CLAIMED);
  if (lastClaimed) return { groups, currentGroup: lastClaimed, groupIndex: groups.length };
  const firstGroup = groups[0];
  return firstGroup ? { groups, currentGroup: firstGroup, groupIndex: 0 } : null;
}

const formatDay = (seconds: number) => {
  const date = new Date(seconds * 1000);
  return `${date.getMonth() + 1}.${date.getDate()}`;
};

/** Returns the first and last day of the quests, for example "Event Date: 12.1~12.31". */
export const formatPeriod = ({ start, finish }: XmasProfile) =>
  `Event Date: ${formatDay(start)}~${formatDay(finish)}`;
