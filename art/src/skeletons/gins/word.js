// The words that the effects end with. Their letters come in one by one, each effect in its own way.
import { looseLetters } from '../../art/words.js';
import { into, jump, out, over, part, smooth } from '../../drawing/skeleton.js';

const LAYERS = ['edge', 'rim', 'face', 'light'];

const letters = {
  gin: looseLetters('GIN!', 190, { spacing: 2, tilt: [-7, -2, 3, 9], lift: [-6, 4, 4, -4] }),
  undercut: looseLetters('UNDERCUT!', 100, { arc: 1700, spacing: 1 }),
};

export const letterPictures = Object.values(letters).flatMap((word) =>
  word.flatMap(({ layers }) => Object.values(layers)),
);

const nameOf = (word, index) => `${word}-${index}`;

const colourOf = (colours = '#FFFFFF', index) =>
  Array.isArray(colours) ? colours[index % colours.length] : colours;

/** `colours` says how each layer shines; of a list each letter gets its own. */
export const wordParts = (word, colours) => [
  part(
    word,
    { y: 5 },
    letters[word].map(({ x, y, turn }, index) => part(nameOf(word, index), { x, y, turn })),
  ),
  // All edges lie behind all faces, whichever letter they belong to.
  LAYERS.flatMap((layer) =>
    letters[word].map(({ layers }, index) =>
      part(`${nameOf(word, index)}-${layer}`, {
        picture: layers[layer],
        on: nameOf(word, index),
        colour: colourOf(colours[layer], index),
      }),
    ),
  ),
];

/** The word comes in from the beginning, and once its letters jump for joy. */
export function wordTracks(word, enter, seconds) {
  const all = letters[word];
  const apart = 0.5 / all.length;
  return Object.fromEntries(
    all.map((letter, index) => {
      const { move, ...tracks } = enter(0.15 + index * apart, letter, index);
      const joy = Math.max(1.2, seconds * 0.5) + index * apart;
      const hop = { [joy]: [0, 0], [joy + 0.12]: out([0, 16]), [joy + 0.26]: into([0, 0]) };
      return [nameOf(word, index), { ...tracks, move: { ...move, ...hop } }];
    }),
  );
}

export const hidden = (word) => ({ [word]: { scale: { 0: 0 } } });

// ---------------------------------------------------------------- ways to come in
// Each is told when a letter begins, and is done with it 0.6 seconds later.

/** Falls, is squeezed a little and bounces. */
export const drop = (at) => ({
  move: {
    0: [0, 440],
    [at]: [0, 440],
    [at + 0.28]: into([0, 0]),
    [at + 0.39]: out([0, 22]),
    [at + 0.5]: into([0, 0]),
  },
  scale: { [at + 0.27]: 1, [at + 0.31]: [1.14, 0.82], [at + 0.42]: 1 },
});

export const pop = (at) => ({
  scale: { 0: 0, [at]: 0, [at + 0.2]: out(1.25), [at + 0.34]: smooth(0.94), [at + 0.46]: smooth(1) },
});

/** As a card that is turned over. */
export const flip = (at) => ({
  scale: { 0: 0, [at]: jump([0, 1.15]), [at + 0.24]: out([1.15, 1.15]), [at + 0.4]: smooth(1) },
  move: { 0: [0, 30], [at]: [0, 30], [at + 0.4]: smooth([0, 0]) },
});

/** Comes up from below and bobs. */
export const surface = (at) => ({
  move: {
    0: [0, -440],
    [at]: [0, -440],
    [at + 0.34]: out([0, 24]),
    [at + 0.48]: smooth([0, -8]),
    [at + 0.6]: smooth([0, 0]),
  },
  turn: { 0: 16, [at]: 16, [at + 0.34]: out(-6), [at + 0.6]: smooth(0) },
});

/** Tumbles in with the wind. */
export const blow = (_at, { x }) => {
  // The last letter first: nobody has to pass another.
  const at = 0.4 - x / 1000;
  return {
    move: { 0: [-1100, 60], [at]: [-1100, 60], [at + 0.3]: out([-60, 50]), [at + 0.55]: smooth([0, 0]) },
    turn: { 0: 160, [at]: 160, [at + 0.3]: 20, [at + 0.55]: smooth(0) },
  };
};

/** Slides in from both sides, over the ice. */
export const slide = (_at, { x }) => {
  // The inner letters first: nobody has to pass another.
  const at = 0.15 + Math.abs(x) / 700;
  const from = [x < 0 ? -1000 : 1000, 0];
  return {
    move: { 0: from, [at]: from, [at + 0.42]: out([x < 0 ? 14 : -14, 0]), [at + 0.58]: smooth([0, 0]) },
    turn: { [at + 0.2]: 0, [at + 0.42]: smooth(x < 0 ? -9 : 9), [at + 0.58]: smooth(0) },
  };
};

/** All at once from the front, heavily. */
export const stamp = (_at, { x, y }) => ({
  scale: { 0: 0, 0.15: jump(2.4), 0.4: into(1), 0.46: out([1.07, 0.93]), 0.6: over(1) },
  move: { 0: [x * 1.4, y * 1.4], 0.15: [x * 1.4, y * 1.4], 0.4: into([0, 0]) },
});

/** Out of the far distance, from one point. */
export const approach = (at, { x, y }) => ({
  scale: { 0: 0, [at]: 0, [at + 0.45]: into(1.12), [at + 0.6]: smooth(1) },
  move: { 0: [-x, -y], [at]: [-x, -y], [at + 0.45]: into([0, 0]) },
});

/** Grows from its foot, as flowers and flames do. */
export const grow = (at) => ({
  scale: {
    0: 0,
    [at]: jump([0.5, 0]),
    [at + 0.28]: out([0.9, 1.2]),
    [at + 0.42]: smooth([1.08, 0.92]),
    [at + 0.56]: smooth(1),
  },
  move: { 0: [0, -70], [at]: [0, -70], [at + 0.28]: out([0, 8]), [at + 0.56]: smooth([0, 0]) },
});
