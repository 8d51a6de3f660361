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
 * A season of quest groups. All groups before `current` are claimed, and `done` tasks of the current group are
 * completed.
 */
export function createSeason(
  groups: readonly (readonly Task[])[],
  rewards: readonly object[][],
  current: number,
  done: number,
  price = 0,
) {
  const getStatus = (group: number, taskCount: number) => {
    if (group < current) return CLAIMED;
    if (group > current) return LOCKED;
    return done === taskCount ? COMPLETE : RUNNING;
  };
  const getProgress = (group: number, task: number, total: number) => {
    if (group < current) return total;
    if (group > current) return 0;
    return task < done ? total : Math.floor(total / 2);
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

const flowerSample = (current: number, done: number): Sample => ({
  before: [
    [
      'newtaskgroups',
      createSeason([FLOWER_TASKS, FLOWER_TASKS, FLOWER_TASKS], FLOWER_REWARDS, current, done),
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

const christmasSample = (current: number, done: number, changes: Partial<Sample> = {}): Sample => {
  const groups = [CHRISTMAS_TASKS, CHRISTMAS_TASKS, CHRISTMAS_TASKS, CHRISTMAS_TASKS];
  const state = ['newtaskgroups', createSeason(groups, CHRISTMAS_REWARDS, current, done)] as const;
  return { before: [state], after: [state], ...changes };
};

const showTasks = (view: BaseUI) => (view as RezUrideChristmasEventTaskView).initWithCurTasks();

export default {
  QUEST_MAIN_VIEW: christmasSample(1, 1),
  'QUEST_MAIN_VIEW (new)': christmasSample(0, 0),
  'QUEST_MAIN_VIEW (last)': christmasSample(3, 1),
  'QUEST_MAIN_VIEW (all claimed)': christmasSample(4, 0),
  'QUEST_MAIN_VIEW (unlocking)': christmasSample(2, 0, {
    act: (view) => ((view as RezUrideChristmasEventView).showUnlockAnimation = true),
  }),
  QUEST_TASK_VIEW: christmasSample(1, 1, { act: showTasks }),
  QUEST_REWARD_VIEW: { act: (view) => (view as RezUrideChristmasEventRewardView).initTasks(1) },
  QUEST_FLOWER_MAIN_VIEW: flowerSample(1, 3),
  'QUEST_FLOWER_MAIN_VIEW (new)': flowerSample(0, 0),
  'QUEST_FLOWER_MAIN_VIEW (complete)': flowerSample(2, 5),
  'QUEST_FLOWER_MAIN_VIEW (all claimed)': flowerSample(3, 0),
} satisfies Samples;
