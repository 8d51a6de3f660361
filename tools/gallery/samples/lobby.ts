import type { Samples } from '../sample';

export default {
  SETTING: {},
  'SETTING (social network)': { player: ({ fbProfile }) => (fbProfile.strFBID = '70') },
  QUIT_GAME_POPUP: {},
  RATE: {},
} satisfies Samples;
