import { ConnectionProblem } from '#core/connection/ConnectionLost';
import type { Samples } from '../sample';

export default {
  RECONNECTING: {},
  CONNECTION_LOST: { data: ConnectionProblem.LOST },
  'CONNECTION_LOST (kick)': { data: ConnectionProblem.KICKED },
} satisfies Samples;
