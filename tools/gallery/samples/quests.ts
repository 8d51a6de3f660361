import { DAY } from '#data/time';
import type { RezUrideChristmasEventRewardView } from '#events/festival/quests/RezUrideChristmasEventRewardView';
import type { RezUrideChristmasEventTaskView } from '#events/festival/quests/RezUrideChristmasEventTaskView';
import type { RezUrideChristmasEventView } from '#events/festival/quests/RezUrideChristmasEventView';
import type { BaseUI } from '#framework/ui/BaseUI';
import type { Sample, Samples } from '../sample';

const NOW = Math.floor(Date.now() / 1000);

const [LOCKED, RUNNING, COMPLETE, CLAIMED] = [1, 2, 3, 4];

interface Task {
  readonly name: string;
  readonly total: number;
}

/**
 * A season of quest groups. All groups before `currentGroup` are claimed, and `completedCount` tasks of the current
 * group are completed.
 */
export function createSeason(
  groups: readonly (readonly Task[])[],
  rewards: readonly object[][],
  currentGroup: number,
  completedCount: number,
  price = 0,
) {
  const getStatus = (group: number, taskCount: number) => {
    if (group < currentGroup) return CLAIMED;
    if (group > currentGroup) return LOCKED;
    return completedCount === taskCount ? COMPLETE : RUNNING;
  };
  const getProgress = (group: number, task: number, total: number) => {
    if (group < currentGroup) return total;
    if (group > currentGroup) return 0;
    return task < completedCount ? total : Math.floor(total / 2);
  };
  const taskgroups = groups.map((tasks, group) => ({
    id: group + 1,
    name: String(group + 1),
    hard: Math.min(group + 1, 5),
    price,
    product: '',
    status: getStatus(group, tasks.length),
    tasks: tasks.map(({ name, total }, task) => ({
      id: 10 * group + task,
      name,
      total,
      finish: getProgress(group, task, total),
    })),
    reward: rewards[group],
  }));
  return { taskgroups, starttime: NOW - 3 * DAY, endtime: NOW + 3.4 * DAY, key: 'gallery' };
}

export const FLOWER_TASKS = [
  { name: 'classicMatch', total: 5 },
  { name: 'classicTotalWin', total: 20_000 },
  { name: 'straightGin', total: 3 },
  { name: 'tournamentGame', total: 4 },
  { name: 'classicBet', total: 1000 },
];
const FLOWER_REWARDS = [
  [{ type: 1, count: 20_000 }],
  [
    { type: 2, count: 30 },
    { type: 3, count: 2 },
  ],
  [{ type: 9, count: 14 }],
];

const flowerQuestSample = (currentGroup: number, completedCount: number): Sample => ({
  messagesBefore: [
    [
      'newtaskgroups',
      createSeason([FLOWER_TASKS, FLOWER_TASKS, FLOWER_TASKS], FLOWER_REWARDS, currentGroup, completedCount),
    ],
  ],
});

export const CHRISTMAS_TASKS = FLOWER_TASKS.slice(0, 3);
const CHRISTMAS_REWARDS = [
  [{ type: 7, count: 8 }],
  [
    { type: 5, count: 8 },
    { type: 6, count: 8 },
  ],
  [{ type: 1, count: 50_000 }],
  [{ type: 2, count: 50 }],
];

const christmasQuestSample = (
  currentGroup: number,
  completedCount: number,
  changes: Partial<Sample> = {},
): Sample => {
  const groups = [CHRISTMAS_TASKS, CHRISTMAS_TASKS, CHRISTMAS_TASKS, CHRISTMAS_TASKS];
  const state = [
    'newtaskgroups',
    createSeason(groups, CHRISTMAS_REWARDS, currentGroup, completedCount),
  ] as const;
  return { messagesBefore: [state], messagesAfter: [state], ...changes };
};

const showTasks = (view: BaseUI) => (view as RezUrideChristmasEventTaskView).initWithCurTasks();

export default {
  QUEST_MAIN_VIEW: christmasQuestSample(1, 1),
  'QUEST_MAIN_VIEW (new)': christmasQuestSample(0, 0),
  'QUEST_MAIN_VIEW (last)': christmasQuestSample(3, 1),
  'QUEST_MAIN_VIEW (all claimed)': christmasQuestSample(4, 0),
  'QUEST_MAIN_VIEW (unlocking)': christmasQuestSample(2, 0, {
    afterOpening: (view) => ((view as RezUrideChristmasEventView).showUnlockAnimation = true),
  }),
  QUEST_TASK_VIEW: christmasQuestSample(1, 1, { afterOpening: showTasks }),
  QUEST_REWARD_VIEW: { afterOpening: (view) => (view as RezUrideChristmasEventRewardView).initTasks(1) },
  QUEST_FLOWER_MAIN_VIEW: flowerQuestSample(1, 3),
  'QUEST_FLOWER_MAIN_VIEW (new)': flowerQuestSample(0, 0),
  'QUEST_FLOWER_MAIN_VIEW (complete)': flowerQuestSample(2, 5),
  'QUEST_FLOWER_MAIN_VIEW (all claimed)': flowerQuestSample(3, 0),
} satisfies Samples;
