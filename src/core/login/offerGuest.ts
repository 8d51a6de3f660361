import type { GameCore } from '../GameCore';

/** Nobody becomes a guest without knowing it. */
export function offerGuest({ gameMng }: GameCore, play: () => void) {
  const text = 'You could not be logged in with Facebook. Play as a guest? This device keeps your progress.';
  gameMng.showAlert(text, null, 2, play, null, 'Guest');
}
