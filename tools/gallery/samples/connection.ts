import { ConnectionProblem } from '#data/connection';
import type { Samples } from '../sample';

export default {
  RECONNECTING: {},
  CONNECTION_LOST: { data: ConnectionProblem.LOST },
  'CONNECTION_LOST (kick)': { data: ConnectionProblem.KICKED },
} satisfies Samples;
