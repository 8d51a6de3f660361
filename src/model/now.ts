import { loop } from '#engine/loop';

/** The device's current time in seconds since the epoch, the unit that the server uses. */
export const now = () => loop.now() / 1000;
