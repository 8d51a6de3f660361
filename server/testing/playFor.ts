import { CardPlayer } from '../computers/CardPlayer';
import type { Heard } from '../messages';
import { WISH, type Guest } from './Guest';

const atOnce = (move: () => void) => move();

/** From now on somebody plays for the guest, also when he has lost his line and comes back. Returns what ends it. */
export function playFor(guest: Guest, gameType: number, random: () => number, think = atOnce) {
  const player = new CardPlayer(guest.chair(gameType), random);
  return guest.listen((command, data) => {
    player.hear({ command, data } as unknown as Heard);
    if (player.isDue) think(() => player.act());
  });
}

/** Two guests in the lobby sit down together and play, games without end. */
export async function playOn(
  guests: readonly [Guest, Guest],
  gameType: number,
  stake: number,
  random: () => number,
  think = atOnce,
) {
  for (const guest of guests) {
    playFor(guest, gameType, random, think);
    guest.listen((command) => {
      if (command === 'starttime' || command === 'ginresult') guest.send('ready');
    });
  }
  const wish = { ...WISH, gtype: gameType, manual: true, bet: stake };
  for (const guest of guests) await guest.ask('ginmatch', wish);
}

/**
 * Two guests in the lobby find each other, play a game to its end, and another one. It is over before if one of them is
 * put out: on a busy machine he may be too slow.
 */
export async function playTwice(
  guests: readonly [Guest, Guest],
  gameType: number,
  target: number,
  random: () => number,
) {
  const readyBoth = () => guests.forEach((guest) => guest.send('ready'));
  const endOfGame = () => Promise.all(guests.map((guest) => guest.next('ginresult')));
  for (const guest of guests) playFor(guest, gameType, random);

  const met = Promise.all(guests.map((guest) => guest.next('starttime')));
  const wish = { ...WISH, gtype: gameType, score: target };
  const isOut = Promise.race(guests.map((guest) => guest.exit()));
  for (const guest of guests) guest.send('ginmatch', wish);
  await Promise.race([met, isOut]);
  for (const _ of ['a game', 'another one']) {
    readyBoth();
    await Promise.race([endOfGame(), isOut]);
  }
}

/** A guest in the lobby meets a computer player, and plays a game to its end, unless he is put out before. */
export async function playAlone(guest: Guest, gameType: number, target: number, random: () => number) {
  playFor(guest, gameType, random);
  const met = guest.next('starttime');
  const isOut = guest.exit();
  await guest.ask('ginmatch', { ...WISH, gtype: gameType, score: target });
  await met;
  guest.send('ready');
  await Promise.race([guest.next('ginresult'), isOut]);
}
