import type { Rule } from '../eventLayout';

export const rules: readonly Rule[] = [
  ['icon/trophy', 'Win 3 matches to unlock leaderboard.'],
  ['icon/coin', 'Bet bigger to earn more points and rank higher.'],
  ['icon/fire', 'Double points if you win; Earn massive points from first 3 wins per day.'],
  ['icon/wrapped-gift', 'The sooner to unlock leaderboard, the huger prize!'],
];
