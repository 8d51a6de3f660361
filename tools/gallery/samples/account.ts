import type { Samples } from '../sample';

export default {
  GUEST_LOGIN_REMIND: {},
} satisfies Samples;
