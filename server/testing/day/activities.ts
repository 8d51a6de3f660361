import { GIN_ROOM_TYPE } from '#data/VornixConfig';
import { GAME_TYPE } from '#rules/gin/variants';
import type { Activity } from './SimulatedPlayer';
import { buyPack, CLAIM_ACTIVITIES, sendCoinsToFriends } from './purchasesAndRewards';
import { createChallengeActivity, playInTournament, createSearchActivity } from './games';

const { CLASSIC, BY_POINT, PRIVATE } = GIN_ROOM_TYPE;

/** What simulated players do during a day. An activity with a higher weight is chosen more often. */
export const ACTIVITIES: Readonly<Record<string, readonly [weight: number, activity: Activity]>> = {
  'quick games': [4, createSearchActivity(GAME_TYPE.KNOCK_AND_GIN, CLASSIC)],
  'classic games': [3, createSearchActivity(GAME_TYPE.KNOCK_AND_GIN, CLASSIC, true)],
  'straight games': [2, createSearchActivity(GAME_TYPE.STRAIGHT_GIN, BY_POINT)],
  'oklahoma games': [2, createSearchActivity(GAME_TYPE.OKLAHOMA_GIN, CLASSIC)],
  challenges: [2, createChallengeActivity(CLASSIC)],
  'private games': [2, createChallengeActivity(PRIVATE)],
  'tournament games': [4, playInTournament],
  purchases: [2, buyPack],
  claims: [6, (player) => player.pickRandom(CLAIM_ACTIVITIES)(player)],
  gifts: [2, sendCoinsToFriends],
};
