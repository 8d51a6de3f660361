import type { RezUrideEasterView } from '#events/festival/easter/RezUrideEasterView';
import type { Sample, Samples } from '../sample';

const IN_FIVE_DAYS = Math.floor(Date.now() / 1000) + 5.35 * 86_400;

const coins = (count: number) => ({ type: 1, count });
const days = (type: number, count: number) => ({ type, count });
const suit = (count: number) => ({ type: 9, count });

/**
 * The three gifts of an event. `opened` is the number of opened gifts, and `rewards` lists the contents of each gift.
 */
function gifts(opened: number, rewards: readonly (readonly object[])[]) {
  return rewards.map((reward, index) => ({
    giftId: index + 1,
    status: Number(index < opened),
    consume: 100 * (index + 1),
    reward,
  }));
}

const halloween = (opened: number, candies: number, more: Partial<Sample> = {}): Sample => ({
  before: [
    [
      'halloweenActivity',
      {
        endtime: IN_FIVE_DAYS,
        candies,
        halloweenGift: gifts(opened, [
          [suit(8)],
          [coins(50_000), days(8, 3)],
          [coins(100_000), days(3, 7), days(4, 7)],
        ]),
      },
    ],
  ],
  ...more,
});

const thanksgiving = (opened: number, candies: number, more: Partial<Sample> = {}): Sample => ({
  before: [
    [
      'thanksDayActivity',
      {
        endtime: IN_FIVE_DAYS,
        candies,
        thanksDaygift: gifts(opened, [[coins(20_000), days(3, 1)], [coins(50_000), days(8, 3)], [suit(9)]]),
      },
    ],
  ],
  ...more,
});

const easter = (opened: number, candies: number, more: Partial<Sample> = {}): Sample => ({
  before: [
    [
      'easterActivity',
      {
        endtime: IN_FIVE_DAYS,
        candies,
        eastergift: gifts(opened, [
          [coins(20_000), days(3, 1)],
          [coins(50_000), days(4, 3)],
          [coins(100_000), { type: 10, count: 202 }, suit(16)],
        ]).map((gift, index) => ({ ...gift, consume: [30, 45, 60][index], goldList: [] })),
      },
    ],
  ],
  // Skips the tour of all prizes, which the view shows once a month.
  act: (view) => (view as RezUrideEasterView).refresh(),
  ...more,
});

/**
 * State of the Halloween event, in which the player claims one part of a table design per day: the number of the next
 * part, and the seconds until it can be claimed.
 */
const costumes = (next: number, wait: number): Sample => ({
  before: [
    ['sceneslist', { scenes: [{ id: 6, level: 0, chips: 0, diamond: 0, unlocked: next > 1 }] }],
    ['halloween', { is: [500_000, next, wait] }],
  ],
});

export default {
  GIN_RUMMY_HALLOWEEN_VIEW: costumes(1, 0),
  'GIN_RUMMY_HALLOWEEN_VIEW (second day)': costumes(2, 0),
  'GIN_RUMMY_HALLOWEEN_VIEW (tomorrow)': costumes(2, 50_000),
  GIN_RUMMY_EASTER_START_VIEW: {},
  GIN_RUMMY_EASTER_VIEW: easter(0, 18),
  'GIN_RUMMY_EASTER_VIEW (second basket)': easter(1, 0),
  'GIN_RUMMY_EASTER_VIEW (third basket)': easter(2, 59),
  'GIN_RUMMY_EASTER_VIEW (done)': easter(3, 4),
  GIN_RUMMY_THANKSGIVING_VIEW: thanksgiving(1, 200),
  'GIN_RUMMY_THANKSGIVING_VIEW (new)': thanksgiving(0, 0),
  'GIN_RUMMY_THANKSGIVING_VIEW (done)': thanksgiving(3, 20),
  GIN_RUMMY_HALLOWEEN_2021_VIEW: halloween(1, 360),
  'GIN_RUMMY_HALLOWEEN_2021_VIEW (new)': halloween(0, 0),
  'GIN_RUMMY_HALLOWEEN_2021_VIEW (done)': halloween(3, 20),
} satisfies Samples;
