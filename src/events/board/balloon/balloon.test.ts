import { beforeEach, expect, it } from 'vitest';
import { UIInfo } from '#data/UIInfo';
import { closeEvents, openEvent } from '#events/testEvent';
import type { TestTable } from '#game/table/TestTable';
import type { RezUrideBalloonView } from './RezUrideBalloonView';

const open = () => openEvent<RezUrideBalloonView>(UIInfo.BALLOON_VIEW, (table) => profile({}, table));
let { t, view } = {} as Awaited<ReturnType<typeof open>>;
beforeEach(async () => void ({ t, view } = await open()));
closeEvents(() => t);

const profile = (more: object = {}, table: TestTable = t) =>
  table.say('getHotAirBallAct', {
    ...{ endTime: Math.floor(table.now / 1000) + 9999, mileageCount: 0, step: 0, mileageMul: 10 },
    claimInitReward: true,
    ...more,
  });
const coins = (pos: number) => ({ pos, flyReward: [{ key: 1, value: 100 * pos }] });
const steps = () =>
  t.sent.flatMap(({ command, data }) =>
    command === 'hotAirBallActPosReward' ? [(data as { i: number }).i] : [],
  );

it('the balloon collects each step on its way, and rests where its miles end', () => {
  expect(view.hint.active).toBe(true);
  profile({ mileageCount: 4, step: 7 });
  t.say('hotAirBallActFly', {
    ...{ mileageCount: 0, flyStep: 4, finalStep: 11 },
    hotAirBallFlyReward: [8, 9, 10, 11].map(coins),
  });
  t.run(9);
  expect([steps(), view.milesLabel.string, view.wonLabel.string]).toEqual([
    [8, 9, 10, 11],
    '110 mi',
    '3,800',
  ]);
  expect(t.commands.at(-1)).toBe('getHotAirBallAct');
});

it('the chest at the end of a lap is claimed before the flight goes on', async () => {
  profile({ mileageCount: 3, step: 28 });
  t.say('hotAirBallActFly', { finalStep: 31, hotAirBallFlyReward: [29, 31].map(coins) });
  t.run(5);
  expect([steps(), t.commands.at(-1)]).toEqual([[29, 30], 'claimHotAirActStepBox']);
  t.say('claimHotAirActStepBox', { claimBoxGift: true, boxReward: [{ key: 1, value: 5000 }] });
  view.prizePanel.collect();
  await t.load();
  t.run(1.5);
  expect([view.milesLabel.string, t.commands.at(-1)]).toEqual(['300 mi', 'getHotAirBallAct']);
});

it('a chest that is refused is asked for once', () => {
  profile({ step: 30, hasStepBox: true });
  t.say('claimHotAirActStepBox', { claimBoxGift: false, boxReward: [] });
  profile({ step: 30, hasStepBox: true });
  expect(t.commands).toEqual(['claimHotAirActStepBox', 'getHotAirBallAct']);
});
