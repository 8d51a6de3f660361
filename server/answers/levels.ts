import { GAME_TYPE } from '#game/table/variants';
import { tell, type Told } from '../messages';
import type { Area } from './answers';

type Level = Told<'rezuridelevels'>['leves'][number];

export const CLASSIC = 1;
/** The part of both stakes that the winner gets. */
const RETURN = 0.9;
const NO_LIMIT = -1;

/** The stakes of each level, and who may play there by the coins that he has. */
const CLASSIC_LEVELS = [
  { bets: [500, 1500], coins: [0, 250_000] },
  { bets: [1000, 10_000], coins: [20_000, 1_000_000] },
  { bets: [10_000, 100_000], coins: [250_000, NO_LIMIT] },
  { bets: [100_000, 1_000_000], coins: [2_500_000, NO_LIMIT] },
] as const;

const levels: readonly Level[] = Object.values(GAME_TYPE).flatMap((gtype) =>
  CLASSIC_LEVELS.map(({ bets: [betmin, betmax], coins: [minchips, maxchips] }, index) => ({
    ...{ gtype, rtype: CLASSIC, roomlv: index + 1, maxplayers: 2 },
    ...{ betmin, betmax, minchips, maxchips, rtp: RETURN },
    // As `score` counts them.
    ...{ ginbonus: 25, undercutbonus: 25 },
  })),
);

export const findLevel = (rtype: number, gtype: number, roomlv: number) =>
  levels.find((level) => level.rtype === rtype && level.gtype === gtype && level.roomlv === roomlv);

/** In percent, how likely the winner's card has one star, two, and so on: higher stakes bring rarer cards. */
const CARD_CHANCES = [
  [60, 30, 8, 2],
  [50, 34, 12, 4],
  [38, 36, 18, 8],
  [25, 35, 25, 15],
];

/** What can be played, and for how much. */
export const play: Area = {
  login: ({ user }) => tell(user, 'rezuridelevels', { leves: levels }),
  lists: {
    collectionsrate: () => ({
      collrates: CARD_CHANCES.map((chances, index) => ({
        level: index + 1,
        weight: chances.map((weight, star) => ({ star: star + 1, weight })),
      })),
    }),
  },
};
