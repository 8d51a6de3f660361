import type { RezUrideEasterView } from '#events/festival/easter/RezUrideEasterView';
import type { Sample, Samples } from '../sample';

const IN_FIVE_DAYS = Math.floor(Date.now() / 1000) + 5.35 * 86_400;

const coins = (count: number) => ({ type: 1, count });
const timedItem = (type: number, count: number) => ({ type, count });
const suit = (designId: number) => ({ type: 9, count: designId });

/**
 * Creates the three gifts of an event. `openedCount` is the number of opened gifts, and `rewards` lists the contents of
 * each gift.
 */
function createGifts(openedCount: number, rewards: readonly (readonly object[])[]) {
  return rewards.map((reward, index) => ({
    giftId: index + 1,
    status: Number(index < openedCount),
    consume: 100 * (index + 1),
    reward,
  }));
}

const halloweenSample = (openedCount: number, candies: number, changes: Partial<Sample> = {}): Sample => ({
  messagesBefore: [
    [
      'halloweenActivity',
      {
        endtime: IN_FIVE_DAYS,
        candies,
        halloweenGift: createGifts(openedCount, [
          [suit(8)],
          [coins(50_000), timedItem(8, 3)],
          [coins(100_000), timedItem(3, 7), timedItem(4, 7)],
        ]),
      },
    ],
  ],
  ...changes,
});

const thanksgivingSample = (openedCount: number, candies: number, changes: Partial<Sample> = {}): Sample => ({
  messagesBefore: [
    [
      'thanksDayActivity',
      {
        endtime: IN_FIVE_DAYS,
        candies,
        thanksDaygift: createGifts(openedCount, [
          [coins(20_000), timedItem(3, 1)],
          [coins(50_000), timedItem(8, 3)],
          [suit(9)],
        ]),
      },
    ],
  ],
  ...changes,
});

const easterSample = (openedCount: number, candies: number, changes: Partial<Sample> = {}): Sample => ({
  messagesBefore: [
    [
      'easterActivity',
      {
        endtime: IN_FIVE_DAYS,
        candies,
        eastergift: createGifts(openedCount, [
          [coins(20_000), timedItem(3, 1)],
          [coins(50_000), timedItem(4, 3)],
          [coins(100_000), { type: 10, count: 202 }, suit(16)],
        ]).map((gift, index) => ({ ...gift, consume: [30, 45, 60][index], goldList: [] })),
      },
    ],
  ],
  // Skips the tour of all prizes, which the view shows once a month.
  afterOpening: (view) => (view as RezUrideEasterView).refresh(),
  ...changes,
});

/**
 * State of the Halloween event, in which the player claims one part of a table design per day. `nextPart` is the number
 * of the next part, and `waitSeconds` is the number of seconds until it can be claimed.
 */
const costumeSample = (nextPart: number, waitSeconds: number): Sample => ({
  messagesBefore: [
    ['sceneslist', { scenes: [{ id: 6, level: 0, chips: 0, diamond: 0, unlocked: nextPart > 1 }] }],
    ['halloween', { is: [500_000, nextPart, waitSeconds] }],
  ],
});

export default {
  GIN_RUMMY_HALLOWEEN_VIEW: costumeSample(1, 0),
  'GIN_RUMMY_HALLOWEEN_VIEW (second day)': costumeSample(2, 0),
  'GIN_RUMMY_HALLOWEEN_VIEW (tomorrow)': costumeSample(2, 50_000),
  GIN_RUMMY_EASTER_START_VIEW: {},
  GIN_RUMMY_EASTER_VIEW: easterSample(0, 18),
  'GIN_RUMMY_EASTER_VIEW (second basket)': easterSample(1, 0),
  'GIN_RUMMY_EASTER_VIEW (third basket)': easterSample(2, 59),
  'GIN_RUMMY_EASTER_VIEW (done)': easterSample(3, 4),
  GIN_RUMMY_THANKSGIVING_VIEW: thanksgivingSample(1, 200),
  'GIN_RUMMY_THANKSGIVING_VIEW (new)': thanksgivingSample(0, 0),
  'GIN_RUMMY_THANKSGIVING_VIEW (done)': thanksgivingSample(3, 20),
  GIN_RUMMY_HALLOWEEN_2021_VIEW: halloweenSample(1, 360),
  'GIN_RUMMY_HALLOWEEN_2021_VIEW (new)': halloweenSample(0, 0),
  'GIN_RUMMY_HALLOWEEN_2021_VIEW (done)': halloweenSample(3, 20),
} satisfies Samples;
