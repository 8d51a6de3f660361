import { changeCardsToClient, type ClientCardId, valueOf } from '#data/cards';
import type { S2C_Rummy_ShowIntegral } from '#network/protocol/generated/messages';

type GinResult = S2C_Rummy_ShowIntegral.GinResult;

/** A player's part in the result of a hand, once the hand is scored. */
export interface RoundResult extends GinResult {
  /** What the hand brings him, bonuses included. */
  roundscore: number;
  ginEffectId: number | null;
}

/** What a hand brings the player and what his rival; one of them gets nothing. */
export type RoundScorePair = [mine: number, his: number];

interface RoundUser {
  readonly trProfile: { readonly ginEffectId: number };
}

interface Round<U> {
  /** The player's own. */
  readonly userId: string;
  /** 2 when the hand counts twice. */
  readonly multiplier: number;
  /** Whoever held cards, even if he has left since. */
  readonly findUser: (userId: string) => U | null;
}

export const isOwn = (result: Pick<GinResult, 'userId'>, userId: string) => String(result.userId) === userId;

export const getLayoffCards = ({ layoffs }: Pick<GinResult, 'layoffs'>): ClientCardId[] =>
  Object.values(layoffs).flatMap(({ cards }) => Object.values(changeCardsToClient(cards)));

export const getBonus = ({ gin, undercut }: Pick<GinResult, 'gin' | 'undercut'>) =>
  (gin ?? 0) + (undercut ?? 0);

/**
 * The server says how the players' hands ended, but not what that brings them. The scores and what else the views need
 * are entered in the record itself.
 */
export function scoreRound<U extends RoundUser>(
  { results, knockId }: Pick<S2C_Rummy_ShowIntegral, 'results' | 'knockId'>,
  { userId, multiplier, findUser }: Round<U>,
) {
  const entries = Object.values(results) as RoundResult[];
  const users: U[] = [];
  /** What is left of each side's deadwood: the lower one wins the difference. */
  const left: RoundScorePair = [0, 0];
  for (const entry of entries) {
    const user = findUser(String(entry.userId));
    if (user) users.push(user);
    entry.ginEffectId = user?.trProfile.ginEffectId ?? null;
    const laidOff = getLayoffCards(entry).reduce((sum, card) => sum + valueOf(card), 0);
    left[isOwn(entry, userId) ? 0 : 1] = entry.num - multiplier * laidOff - getBonus(entry);
  }
  const lead = knockId ? left[1] - left[0] : 0;
  const scores: RoundScorePair = [Math.max(lead, 0), Math.max(-lead, 0)];
  for (const entry of entries) entry.roundscore = scores[isOwn(entry, userId) ? 0 : 1];
  return {
    users,
    scores,
    /** A player has left or given up: there are no hands to show. */
    playerLeave: !entries.length || entries.some(({ group }) => !Object.keys(group).length),
  };
}
