import { CardPlayer } from '../server/computers/CardPlayer';
import type { Heard } from '../server/messages';
import { Guest, WISH } from '../server/testing/Guest';

/**
 * Somebody at the server, for the player in the page to meet. He plays by himself, unless `hears` answers false to
 * what he is told; it also says when he is ready.
 */
export async function openRival(
  port: number,
  hears: (guest: Guest, command: string) => boolean,
  gameType = 1,
) {
  const guest = new Guest('the rival', port);
  await guest.enter();
  const player = new CardPlayer(guest.chair(gameType), () => 0.5);
  guest.listen((command, data) => {
    player.hear({ command, data } as unknown as Heard);
    if (hears(guest, command)) player.act();
  });
  return guest;
}

/** Waits at a table of the level that a new player's Play now leads to. */
export const search = (guest: Guest, score = 50) => guest.ask('ginmatch', { ...WISH, score, roomLv: 2 });
