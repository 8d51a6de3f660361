// Puts an effect together from its description.
import { animation, part } from '../../drawing/skeleton.js';
import { dice } from '../../random.js';
import { rayLight, rays, shine, together, veil } from '../light.js';
import { hidden, wordParts, wordTracks } from './word.js';

/** Something that appears once: `act` tells what it does, from how long the effect takes. */
export const actor = (look, act, ...inner) => ({
  parts: (name) => part(name, look, ...inner),
  tracks: (name, _random, seconds) => ({ [name]: act(seconds) }),
});

const WORDS = ['gin', 'undercut'];

/**
 * A gin effect: `animation` for gin, `animation2` for an undercut, which take as long as `seconds` says. First comes
 * its stage: the colour of the `sky`, the `light` behind the word and maybe `rays`. Then what is `behind` the word,
 * the word itself with its colours and its way to `enter`, and what passes `before` it: crowds and actors. In the end
 * only the word is left, which the game then takes to the score.
 *
 * `middles` are for the two effects which the game doesn't put into the middle of the table.
 */
export function effect({
  seconds,
  middles = [],
  sky,
  light,
  rays: ray,
  behind = [],
  word,
  enter,
  before = [],
}) {
  const random = dice(7);
  const things = Object.entries({ behind, before }).map(([layer, all]) =>
    all.map((thing, index) => ({ ...thing, name: `${layer}-${index}` })),
  );
  const [partsBehind, partsBefore] = things.map((all) => all.map(({ name, parts }) => parts(name, random)));

  const play = (length, index) => {
    const [leaving, end] = [length - 0.4, length - 0.05];
    return animation(
      length,
      together(
        {
          veil: { alpha: { 0: 0, 0.15: 0.86, [leaving]: 0.86, [end]: 0 } },
          light: { alpha: { 0: 0, 0.4: 0.75, [leaving]: 0.65, [end]: 0 } },
        },
        ray && rayLight({ 0: 0, 0.4: 0.4, [leaving]: 0.4, [end]: 0 }),
        ray && { rays: { turn: { 0: 0, [length]: 7 * length } } },
        ...things.flat().map(({ name, tracks }) => tracks(name, random, length)),
        wordTracks(WORDS[index], enter, length),
        hidden(WORDS[1 - index]),
      ),
      middles[index],
    );
  };
  return {
    parts: [
      veil(sky),
      ray ? rays(ray) : [],
      shine('light', light, { scale: [13, 8] }),
      partsBehind,
      WORDS.map((one) => wordParts(one, word)),
      partsBefore,
    ].flat(3),
    animations: { animation: play(seconds[0], 0), animation2: play(seconds[1], 1) },
  };
}
