import { beforeAll, expect, it } from 'vitest';
import { startOnlineGame, type Moment } from './startOnlineGame';

type OnlineGame = Awaited<ReturnType<typeof startOnlineGame>>;
type Interruption = (game: OnlineGame) => void | Promise<void>;

/** Plays a game until the player leaves it. Interrupts it right after the tap with the given number. */
async function playGame(interruptedTap = 0, interrupt: Interruption = () => {}) {
  const game = await startOnlineGame();
  const moments: Moment[] = [];
  while (moments.at(-1)?.button !== 'Leave') {
    moments.push(await game.tapNextButton());
    if (moments.length === interruptedTap) await interrupt(game);
  }
  await game.end();
  return moments;
}

let moments: Moment[];
beforeAll(async () => {
  moments = await playGame();
});

it.each<[string, number, Interruption]>([
  // Without a connection, a search ends, so the first interruption comes when an opponent has been found.
  ['the connection is lost', 4, (game) => game.loseConnection()],
  ['the page is reloaded', 4, (game) => game.reloadPage()],
  ['the page is hidden for a while', 3, (game) => game.hidePage()],
])('a game continues as usual if, right after any tap, %s', async (_, firstTap, interrupt) => {
  for (let tap = firstTap; tap < moments.length; tap++) {
    const description = `after tap ${tap}, "${moments[tap - 1]!.button}"`;
    const laterMoments = (await playGame(tap, interrupt)).slice(tap);
    // Compare backwards from the end of the game because the player may have to repeat the interrupted tap, or miss the
    // result of a hand while the page is hidden.
    expect(laterMoments, description).toEqual(moments.slice(-laterMoments.length));
    expect(Math.abs(moments.length - tap - laterMoments.length), description).toBeLessThanOrEqual(1);
  }
});
