import { startServer, type ServerOptions } from '../../server/start';

/** In seconds, which is thirty years: nobody is told of its winners in the middle of a test. */
const ONE_TOURNAMENT = 1e9;

/** A game server of one's own. Whatever opens by the time of day keeps closed: only events that are named run. */
export const openServer = ({ settings: { events = '', ...settings } = {}, ...options }: ServerOptions = {}) =>
  startServer({
    port: 0,
    ...options,
    settings: { tournament: ONE_TOURNAMENT, discardReader: 0, events: `none,${events}`, ...settings },
  });
