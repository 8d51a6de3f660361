import { afterEach, beforeEach, expect, test } from 'vitest';
import { DAY_MS } from '#data/time';
import { realClock } from '../../clock';
import { startServer, type GameServer } from '../../start';
import { logInGuest, type Guest } from '../../testing/Guest';
import { getComputerScores } from './computerRacers';
import { getRankPoints } from './getRankPoints';

const NEW_YEAR = Date.UTC(2027, 0, 2);

let server: GameServer;
let ann: Guest;
let time: number;
beforeEach(async () => {
  time = NEW_YEAR;
  server = await startServer({ port: 0, settings: { level: 3 }, clock: { ...realClock, now: () => time } });
  ann = await logInGuest('ann', server);
});
afterEach(() => server.close());

/** Saves a score and a number of wins for Ann, as if she had played games. */
async function saveScore(score: number, wins: number) {
  const { endTime } = await ann.request('getNewYearAct');
  const { userId } = ann;
  server.players.rankingEntries.save({
    run: Date.UTC(2026, 11, 26) / 1000,
    end: endTime,
    skin: 1,
    userId,
    score,
    wins,
    day: 0,
    winsOfDay: 0,
    hasBox: false,
    isPaid: false,
  });
}

test('ranking points for a game depend on its stake, its result and the number of wins that day', () => {
  expect([
    getRankPoints(500, false, 0),
    getRankPoints(1_000_000, false, 0),
    getRankPoints(500, true, 2),
    getRankPoints(500, true, 3),
  ]).toEqual([10, 100, 100, 20]);
});

test('the scores of computer players never fall during the ranking event', () => {
  let earlier = getComputerScores(1, 3, 0);
  for (let finishedShare = 0.1; finishedShare <= 1; finishedShare += 0.1) {
    const later = getComputerScores(1, 3, finishedShare);
    const fallen = later.filter(({ score }, index) => score < earlier[index]!.score);
    expect(fallen).toEqual([]);
    earlier = later;
  }
});

test('the gift box of the ranking event can be opened once, after three wins', async () => {
  await saveScore(300, 2);
  await expect(ann.request('claimNewYearBoxGift')).rejects.toThrow('no gift');
  await saveScore(300, 3);
  const { coins } = ann;
  expect(await ann.request('claimNewYearBoxGift')).toEqual({ claimBoxGift: true });
  await expect(ann.request('claimNewYearBoxGift')).rejects.toThrow('no gift');
  expect(ann.coins).toBe(coins + 10_000);
  expect(await ann.request('getNewYearAct')).toMatchObject({ skinId: 1, claimBoxGift: true, curScore: 300 });
});

test('a player can still claim a prize from the previous ranking event during the next one', async () => {
  await saveScore(1e6, 3);
  const { curRank, rankInfo } = await ann.request('openNewYearRank');
  const places = Object.values(rankInfo);
  expect([curRank, places.length, places[0]!.userId]).toEqual([1, 200, ann.userId]);
  expect(places.map(({ score }) => score)).toEqual(places.map(({ score }) => score).sort((a, b) => b - a));

  // In February, the ranking event runs again with a different design.
  time = NEW_YEAR + 40 * DAY_MS;
  expect(await ann.request('getNewYearAct')).toMatchObject({ skinId: 1, curScore: 1e6 });
  expect(await ann.request('newYearRewardPop')).toMatchObject({ curRank: 1, maxScore: 1e6 });
  const { coins } = ann;
  expect(await ann.request('claimNewYearReward')).toMatchObject({ rankReward: { rewardNum: 12_500_000 } });
  await expect(ann.request('claimNewYearReward')).rejects.toThrow('claimed');
  expect([ann.coins - coins, server.players.get(ann.userId).diamonds]).toEqual([12_500_000, 1000]);
  expect(await ann.request('getNewYearAct')).toMatchObject({ skinId: 2, curScore: 0 });
});
