import { loop } from '#engine/loop';

/** The current time of the device in seconds since the epoch, the unit that the server uses. */
export const now = () => loop.now() / 1000;
