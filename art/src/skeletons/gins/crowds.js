// Many small things that move alike: what they are is up to the effect, how they move is told here.
import { part } from '../../drawing/skeleton.js';

/** Its multiples fill a line without gaps or heaps. */
const GOLDEN = 0.618;

const range = (number) => Array.from({ length: number }, (_, index) => index);
const sides = (index) => (index % 2 ? 1 : -1);

/**
 * `pictures` and `colours` take turns. `size` is that of the smallest and the largest; `turn` says by how many
 * degrees they turn in a second, and `flips` lets them show their edge now and then, as coins do.
 */
export const crowd = (count, pictures, way, look = {}) => ({ count, pictures, way, ...look });

const nameOf = (crowdName, index) => `${crowdName}-${index}`;

export function crowdParts(name, { count, pictures, colours = ['#FFFFFF'], size = [0.7, 1.2] }, random) {
  const [least, most] = size;
  return range(count).map((index) =>
    part(nameOf(name, index), {
      picture: pictures[index % pictures.length],
      colour: colours[index % colours.length],
      scale: least + (most - least) * random(),
    }),
  );
}

export function crowdTracks(name, { count, way, turn = 0, flips = false }, random, seconds) {
  const tracks = range(count).map((index) => {
    const one = { index, count, spread: (index * GOLDEN) % 1, order: (index + random()) / count, random };
    const { begin, end, step = 0.33, place, heading = 0 } = way(one, seconds);
    // Who is under way already is met there; all are gone a little before the word goes.
    const from = Math.max(0, begin);
    const to = Math.min(end, seconds - 0.12 - 0.2 * random());
    const steps = Math.max(1, Math.round((to - from) / step));
    const moments = range(steps + 1).map((key) => from + ((to - from) * key) / steps);
    const speed = turn * sides(index) * (0.6 + 0.8 * random());
    const tracks = {
      move: Object.fromEntries(moments.map((time) => [time, place(time - begin).map(Math.round)])),
      scale: comeAndGo(from, to, flips),
      turn: (turn || heading) && { [from]: heading, [to]: heading + speed * (to - from) },
    };
    return [nameOf(name, index), tracks];
  });
  return Object.fromEntries(tracks);
}

const FLIP = 0.2;

function comeAndGo(from, to, flips) {
  const [grown, leaving] = [from + 0.12, to - 0.25];
  const turns = flips ? range(Math.max(0, Math.floor((leaving - grown) / FLIP))) : [];
  return {
    0: 0,
    [from]: 0,
    [grown]: 1,
    ...Object.fromEntries(turns.map((key) => [grown + key * FLIP, key % 2 ? [0.15, 1] : 1])),
    [leaving]: 1,
    [to]: 0,
  };
}

// ---------------------------------------------------------------- ways
// Each answers when one of the crowd begins and ends, and where it is so many seconds after it began.

/** Down the whole screen, or up: `cross` is how long that takes, `lean` how far the wind carries. */
export const drift =
  ({ up = false, cross = 2.4, sway = 26, lean = 0 } = {}) =>
  ({ spread, order, random }, seconds) => {
    const begin = -0.6 * cross + order * (seconds - 0.6 + 0.4 * cross);
    const [x, phase] = [(spread - 0.5) * 1360 - lean / 2, random() * 6];
    const fall = (up ? 860 : -860) / cross;
    return {
      begin,
      end: begin + cross,
      place: (time) => {
        const share = time / cross;
        return [x + lean * share + sway * Math.sin(phase + time * 3), fall * (time - cross / 2)];
      },
    };
  };

/** Thrown up from below on both sides, and falling back. */
export const fountain =
  ({ x = 430, height = 560, wide = 150, gravity = 1300 } = {}) =>
  ({ index, order, random }, seconds) => {
    const side = sides(index);
    const speed = Math.sqrt(2 * gravity * height * (0.65 + 0.35 * random()));
    const away = (random() - 0.62) * 2 * wide * side;
    const flight = (2 * speed) / gravity;
    const begin = 0.1 + order * Math.max(0.3, seconds - flight - 0.3);
    return {
      begin,
      end: begin + flight,
      step: 0.18,
      place: (time) => [side * x + away * time, -400 + speed * time - (gravity * time * time) / 2],
    };
  };

/** Round and round the word. */
export const orbit =
  ({ rounds = 1, width = 400, height = 100 } = {}) =>
  ({ index, count }, seconds) => ({
    begin: 0.2 + (0.6 * index) / count,
    end: seconds,
    step: 0.14,
    place: (time) => {
      const angle = Math.PI * 2 * (rounds * ((time + (0.6 * index) / count) / seconds) - index / count);
      return [width * Math.cos(angle), height * Math.sin(angle)];
    },
  });

/** Across the screen one behind the other, to the right or to the `left`. */
export const parade =
  ({ y = 0, high = 200, wave = 40, cross = 2.2, left = false } = {}) =>
  ({ spread, order, random }, seconds) => {
    const way = left ? -1 : 1;
    const phase = random() * 6;
    const begin = -0.35 * cross + order * (seconds - 0.65 * cross);
    return {
      begin,
      end: begin + cross,
      step: 0.16,
      place: (time) => [
        way * (-760 + (1520 * time) / cross),
        y + (spread - 0.5) * high + wave * Math.sin(phase + time * 3),
      ],
    };
  };

/** Each opens at its place around the word, and stays. */
export const wreath =
  ({ width = 340, height = 104, from = 0.4 } = {}) =>
  ({ index, count, random }, seconds) => {
    const angle = (index / count) * Math.PI * 2 + 0.2;
    // Closer to a rectangle than to an ellipse, as the word is.
    const round = (value) => Math.sign(value) * Math.abs(value) ** 0.7;
    const [x, y] = [width * round(Math.cos(angle)), height * round(Math.sin(angle))];
    return {
      begin: from + (0.9 * index) / count,
      end: seconds - 0.1 - 0.2 * random(),
      step: 0.5,
      place: (time) => [x, y + 5 * Math.sin(time * 4 + index)],
    };
  };

/** Side by side, each growing where it stands and never quite still. */
export const row =
  ({ y = -70, wide = 1240 } = {}) =>
  ({ index, spread, random }, seconds) => ({
    begin: 0.1 + 0.5 * random(),
    end: seconds,
    step: 0.36,
    place: (time) => [(spread - 0.5) * wide, y + 14 * Math.sin(time * 9 + index * 2)],
  });

/** Past the player: from the middle to all sides, ever faster. */
export const rush =
  ({ last = 1.1 } = {}) =>
  ({ spread, order }, seconds) => {
    const [angle, begin] = [spread * Math.PI * 2, order * (seconds - last) - 0.2];
    return {
      begin,
      end: begin + last,
      step: 0.2,
      heading: (Math.atan2(0.7 * Math.sin(angle), Math.cos(angle)) * 180) / Math.PI,
      place: (time) => {
        const way = 90 + 720 * (time / last) ** 2.2;
        return [way * Math.cos(angle), way * 0.7 * Math.sin(angle)];
      },
    };
  };
