import { beforeEach, describe, expect, it, vi } from 'vitest';
import { DEFAULT_AI_CONFIG } from './OfflineAIConfig';
import { RummyAIManager } from './RummyAIManager';
import { stubStorage } from '#testing/stubStorage';

let stored: Map<string, string>;
const [WEIGHTS] = DEFAULT_AI_CONFIG.split('@');

beforeEach(() => {
  stored = stubStorage();
});

/** Creates a manager that uses these random numbers in order. The last number repeats. */
function createManager(...drawn: number[]) {
  return new RummyAIManager({} as never, () => (drawn.length > 1 ? drawn.shift()! : drawn[0]!));
}

it.each([
  [0, 0, 0.1, 0],
  [0, 0, 0.11, 1],
  [0, 0, 0.99, 4],
  [2, 0, 0.96, 4],
  [7, 0, 0.35, 0],
  [7, 0, 0.99, 2],
  [0, 3, 0.01, 1],
  [0, 3, 0.99, 4],
  [0, 9, 0.3, 3],
])(
  'after %d wins and %d losses in a row, the random number %d selects AI profile %d',
  (wins, losses, drawn, profile) => {
    // In this configuration, each profile knocks with as many deadwood cards as its index.
    stored.set('OFFLINE_AI_CONFIG', `${WEIGHTS}@${[0, 1, 2, 3, 4].map((id) => `0:1:1:${id}:1=1`).join(';')}`);
    const manager = createManager(drawn);
    manager.getActionConfig(wins, losses);
    expect(manager.getKnockSeparateCount(1)).toBe(profile);
  },
);

describe('the third default AI profile', () => {
  const THIRD = 0.5;

  it.each([
    ['gin', 0.2, 0, 0, 5],
    ['gin', 0.2, 0.25, 0.99, 12],
    ['gin', 0.2, 0.8, 0.5, 15],
    ['a knock', 0.19, 0.1, 0.25, 2],
    ['a knock', 0.19, 0.55, 0, 9],
  ])(
    'aims for %s if the random numbers are %d, %d and %d, and ends the hand in turn %d',
    (aim, knock, block, turn, winRound) => {
      const manager = createManager(THIRD, knock, block, turn);
      manager.getActionConfig(0, 0);
      expect(manager.getWinRound()).toEqual({ isAIKnock: aim === 'a knock', winRound });
    },
  );

  it.each([
    [0, [4, 6, 7], undefined],
    [4, [4, 6, 7], 2],
    [5, [3, 4, 6], 2],
    [9, [2, 3, 4], 1],
    [13, [1, 2], 1],
    [99, [1, 2], 1],
  ])(
    'selects how many deadwood cards the computer has if the hand ends in turn %d',
    (turn, lost, knocked) => {
      const draws = Array.from({ length: 100 }, (_, index) => index / 100);
      const manager = createManager(THIRD, ...draws);
      manager.getActionConfig(0, 0);
      expect([...new Set(draws.map(() => manager.getLoseSeparateCount(turn)))]).toEqual(lost);
      expect(manager.getKnockSeparateCount(turn)).toBe(knocked);
    },
  );
});

it('keeps the last valid AI settings if the server sends invalid ones', () => {
  const listen = vi.fn();
  const warn = vi.spyOn(console, 'info').mockImplementation(() => {});
  stored.set('OFFLINE_AI_CONFIG', 'torn');
  const manager = new RummyAIManager({ uiMng: { addListener: listen } } as never, () => 0);
  manager.setGameCoreComplete();
  expect(listen).toHaveBeenCalledWith('ginofflineai', manager, manager.onGinOfflineAI);
  expect(stored.get('OFFLINE_AI_CONFIG')).toBe(DEFAULT_AI_CONFIG);

  manager.onGinOfflineAI({ i: '1-1@0:1:1:7:1=1' });
  const brokenConfigs = [
    'torn',
    '1;1-1@0:1:1:8:1=1',
    '1-@0:1:1:8:1=1',
    '1@0:1:1:8:1=1',
    '1-1@',
    '1-1@0.15::::',
  ];
  const endlessConfigs = ['1-1@0:1:0:8:1=1', '1-1@0:0,0:1:8:1=1'];
  for (const i of ['', ...brokenConfigs, ...endlessConfigs]) manager.onGinOfflineAI({ i });
  expect(warn).toHaveBeenCalledTimes(8);
  expect(stored.get('OFFLINE_AI_CONFIG')).toBe('1-1@0:1:1:7:1=1');
  for (const opponent of [manager, createManager(0)]) {
    opponent.getActionConfig(0, 1);
    expect(opponent.getKnockSeparateCount(1)).toBe(7);
  }
});
