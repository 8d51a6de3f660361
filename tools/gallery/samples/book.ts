import type { Samples } from '../sample';

export default {
  QUIT_GAME_POPUP: {},
  RATE: {},
} satisfies Samples;
