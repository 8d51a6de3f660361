import { page } from '#engine/page';

function hold() {
  // It may be refused, as with a low battery.
  if ('wakeLock' in navigator) navigator.wakeLock.request('screen').catch(() => {});
}

/** Players think longer than a phone waits for a touch. The device lets go whenever the game is left. */
export function keepScreenOn() {
  page.off('show', hold).on('show', hold);
  hold();
}
