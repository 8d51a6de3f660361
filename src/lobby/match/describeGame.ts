import { getRequiredCoins } from '#core/rooms/findGame';
import { GIN_ROOM_TYPE } from '#data/VornixConfig';
import { GAME_NAMES, GIN_BONUS } from '#rules/gin/variants';
import type { RoomVariables } from '#network/protocol/events';
import { formatStakeRange } from '../modes/stakes';
import type { Match } from './Match';

const LABELS = { mode: 'Mode', score: 'Score', bet: 'Bet', win: 'Win' };
const LABELS_BY_POINT = { mode: 'Mode', score: 'Min Win', bet: 'Point Value', win: 'Max Win' };

/** Lowest and highest stake of a level. The server chooses the stake for a quick game. */
export interface StakeRange {
  readonly betmin: number;
  readonly betmax: number;
}

export type GameDescription = Record<keyof typeof LABELS, { name: string; value: string }>;

/** Writes out an amount in full, without abbreviations such as "K". Returns an empty string if it is unknown. */
const formatPositiveAmount = (amount: number) => (amount > 0 ? String(amount) : '');

/**
 * Returns the texts for a game's variant, target score, stake and prize. If the players are in a room, the room's
 * values take precedence.
 */
export function describeGame(
  { gameOptions, pool }: Pick<Match, 'gameOptions' | 'pool'>,
  roomVariables: Partial<RoomVariables> | null,
  rtp: number,
  stakeRange: StakeRange | null,
): GameDescription {
  const { gtype = 0, rtype = 0, manual = true, score = 0, bet = 0 } = gameOptions ?? {};
  const isByPoint = rtype === GIN_ROOM_TYPE.BY_POINT;
  const labels = isByPoint ? LABELS_BY_POINT : LABELS;
  const addLabels = (values: { score: string; bet: string; win: string }): GameDescription => ({
    mode: { name: labels.mode, value: GAME_NAMES[gtype] ?? '' },
    score: { name: labels.score, value: values.score },
    bet: { name: labels.bet, value: values.bet },
    win: { name: labels.win, value: values.win },
  });

  const stake = roomVariables?.ba ?? bet;
  const getPrize = (stake: number) => Math.floor(2 * stake * rtp);
  // In this mode, a hand can only end with a gin, so the winner gets at least the gin bonus.
  if (isByPoint)
    return addLabels({
      score: formatPositiveAmount(GIN_BONUS * stake),
      bet: formatPositiveAmount(stake),
      win: formatPositiveAmount(getRequiredCoins(rtype, stake)),
    });
  if (roomVariables)
    return addLabels({
      score: formatPositiveAmount(roomVariables.sc ?? score),
      bet: formatPositiveAmount(stake),
      win: formatPositiveAmount(roomVariables.pl ?? getPrize(stake)),
    });

  const target = score > 0 || manual ? formatPositiveAmount(score) : '10/50/100';
  if (manual || !stakeRange)
    return addLabels({ score: target, bet: formatPositiveAmount(bet), win: formatPositiveAmount(pool) });
  const { betmin, betmax } = stakeRange;
  return addLabels({
    score: target,
    bet: formatStakeRange(betmin, betmax),
    win: formatStakeRange(getPrize(betmin), getPrize(betmax)),
  });
}
