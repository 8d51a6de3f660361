import { page } from '#engine/page';

function requestWakeLock() {
  // The request may be rejected, for example if the battery is low.
  if ('wakeLock' in navigator) navigator.wakeLock.request('screen').catch(() => {});
}

/**
 * Keeps the screen on while the player is thinking. The wake lock ends when the game is hidden, so it is requested
 * again when the player returns.
 */
export function keepScreenOn() {
  page.off('show', requestWakeLock).on('show', requestWakeLock);
  requestWakeLock();
}
