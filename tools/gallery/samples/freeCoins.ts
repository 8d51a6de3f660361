import type { Broke } from '#progression/freeCoins/Broke';
import type { Samples } from '../sample';

export default {
  BROKE: { afterOpening: (view: Broke) => view.setPrize(5000) },
} satisfies Samples;
