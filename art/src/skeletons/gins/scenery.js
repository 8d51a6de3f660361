// What appears in the effects besides crowds: fireworks, rain, the sea, and visitors.
import { glowPicture } from '../../art/effects.js';
import { into, jump, out, over, part, smooth } from '../../drawing/skeleton.js';
import { actor } from './effect.js';
import { bolt, firework, streak, wave } from './things.js';

const range = (number) => Array.from({ length: number }, (_, index) => index);

/** Comes in from `x`, `y` and leaves there again before the end. */
export const visit = (x, y) => (seconds) => ({
  move: {
    0: [x, y],
    0.25: [x, y],
    0.65: over([0, 0]),
    [seconds - 0.6]: [0, 0],
    [seconds - 0.2]: into([x, y]),
  },
});

/** Opens where it stands, and breathes until shortly before the end. */
export const stay = (seconds) => ({
  scale: {
    0: 0,
    0.2: 0,
    0.6: over(1),
    [seconds / 2]: smooth(1.06),
    [seconds - 0.5]: smooth(1),
    [seconds - 0.15]: into(0),
  },
});

/** Races by. */
export const pass = (x, y) => () => ({ move: { 0: [-x, -y], 0.1: [-x, -y], 1.1: [x, y] } });

/** Rockets rise and go off one after the other: `places` has x, y and colour of each. */
export const fireworks = (places) =>
  places.flatMap(([x, y, colour], index) => {
    const look = { x, y, colour, alpha: 0 };
    const at = (seconds) => 0.3 + ((seconds - 1.6) * index) / (places.length - 1);
    return [
      actor(`trail-${index}`, { ...look, picture: streak, turn: 90, scale: 1.6 }, (seconds) => {
        const end = at(seconds);
        return {
          alpha: { 0: 0, [end - 0.3]: jump(1), [end]: jump(0) },
          move: { [end - 0.3]: [0, -380], [end]: out([0, 0]) },
        };
      }),
      actor(`glow-${index}`, { ...look, picture: glowPicture, scale: 7 }, (seconds) => ({
        alpha: { 0: 0, [at(seconds)]: jump(0.9), [at(seconds) + 0.6]: 0 },
      })),
      actor(`firework-${index}`, { ...look, picture: firework, turn: index * 23 }, (seconds) => {
        const begin = at(seconds);
        return {
          alpha: { 0: 0, [begin]: jump(1), [begin + 0.5]: 1, [begin + 1.1]: 0 },
          scale: { [begin]: 0.1, [begin + 0.5]: out(1.5), [begin + 1.1]: 1.65 },
          move: { [begin + 0.3]: [0, 0], [begin + 1.1]: into([0, -46]) },
        };
      }),
    ];
  });

/** Bolts at these places, each there at once, twice, and gone. */
export const lightning = (places) =>
  places.flatMap((x, index) => {
    const strike = (seconds) => {
      const at = 0.3 + ((seconds - 1.3) * index) / (places.length - 1);
      return {
        alpha: { 0: 0, [at]: jump(1), [at + 0.07]: jump(0.2), [at + 0.13]: jump(1), [at + 0.45]: into(0) },
      };
    };
    const flash = { picture: glowPicture, colour: '#B8CCFF', x, scale: [16, 12], alpha: 0 };
    return [
      actor(`flash-${index}`, flash, strike),
      actor(`bolt-${index}`, { picture: bolt, x, turn: index * 8 - 12, alpha: 0 }, strike),
    ];
  });

const HIGH = 900;
const SHOWER = 0.6;
const DROPS = 50;

/** Two equal fields of drops, one above the other: they fall by one field and begin anew, and nobody sees it. */
export const rain = (colour) => {
  const drops = range(2 * DROPS).map((index) =>
    part(`drop-${index}`, {
      picture: streak,
      colour,
      x: ((((index % DROPS) * 0.618) % 1) - 0.5) * 1500,
      y: (index / DROPS - 0.5) * HIGH,
      turn: -90,
      scale: 0.8 + (index % 5) / 6,
    }),
  );
  const fall = (seconds) => {
    const last = SHOWER * (Math.floor(seconds / SHOWER) - 1);
    const rounds = range(Math.round(last / SHOWER)).flatMap((round) => [
      [round * SHOWER, jump([0, 0])],
      [(round + 1) * SHOWER - 0.01, [0, -HIGH]],
    ]);
    return { move: { ...Object.fromEntries(rounds), [last]: jump([0, 0]), [last + SHOWER]: [0, -2 * HIGH] } };
  };
  return actor('rain', {}, fall, drops);
};

/** The sea rises before the word, rolls on and sinks again. */
export const sea = (colour) => {
  const waves = range(10).map((index) =>
    part(`wave-${index}`, { picture: wave, x: 200 * index - 700, colour }),
  );
  const roll = (seconds) => ({
    move: {
      0: [0, -220],
      0.5: out([-60, 0]),
      [seconds - 0.6]: [-360, 0],
      [seconds - 0.15]: into([-400, -220]),
    },
  });
  return actor('sea', { y: -160 }, roll, waves);
};
