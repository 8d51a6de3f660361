import { DAY } from '#data/time';
import type { Node } from '#engine/node';
import type { Tip } from '#framework/pieces/tip';
import { LocalStorage } from '#framework/util/LocalStorage';
import { now } from '#model/now';
import { ITarvel } from '#network/ITarvel';

const { IS_GUIDE_PRIVATE } = LocalStorage.keys;

/** Shows a one-time tip beside `node` that says for how many days the player can open private tables. */
export function checkPrivateGuide(tip: Tip, node: Node) {
  const player = ITarvel.getCurPlayer();
  const secondsLeft = (player?.trProfile.privateRoomCloseTime ?? 0) - now();
  const storageKey = `${IS_GUIDE_PRIVATE}${player?.userId}`;
  if (secondsLeft <= 0 || LocalStorage.getLocalData(storageKey) !== null) return;
  LocalStorage.saveLocalData(storageKey, true);
  // If only a few hours are left, show one day.
  const days = Math.max(1, Math.round(secondsLeft / DAY));
  const durationText = days === 1 ? '1 day' : `${days} days`;
  tip.showText(`You've unlocked Private Table for ${durationText}`, node.convertToScene());
}
