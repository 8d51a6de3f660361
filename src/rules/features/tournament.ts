import type { S2C_Gin_TourConfig } from '#network/protocol/generated/messages';

/** Default entry fee in coins. The server can set a different fee. */
export const ENTRY_FEE = 10_000;
/** Number of hearts that a player starts with. Each lost game costs one heart. */
export const START_HEARTS = 3;
/** Price in diamonds to refill all hearts. */
export const HEARTS_PRICE = 20;

/** Percentages of the prize pool: `pools` is divided by score, and the others are bonuses for the first three ranks. */
export type PoolShares = Pick<S2C_Gin_TourConfig, 'pools' | 'first' | 'second' | 'third'>;

export interface PrizePool {
  /** Coins in the pool. */
  readonly pool: number;
  /** Total score of all players. */
  readonly scores: number;
}

/**
 * Returns a player's prize in coins: a share of the pool that depends on the score, plus a bonus for the first three
 * ranks. Rank 0 means that the player has no rank.
 */
export function getReward(
  score: number,
  rank: number,
  { pool, scores: totalScore }: PrizePool,
  shares: PoolShares | null,
) {
  if (!shares || totalScore <= 0) return 0;
  const bonusPercentage = [0, shares.first, shares.second, shares.third][rank] ?? 0;
  const scorePercentage = shares.pools || 100;
  return Math.floor(
    ((score / totalScore) * pool * scorePercentage) / 100 + (pool * bonusPercentage) / 100 + 0.5,
  );
}
