import { loop } from '#engine/loop';

/** Seconds since the epoch, as the server counts them, by the device's clock. */
export const now = () => loop.now() / 1000;
