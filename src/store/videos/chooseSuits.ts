import type { GameCore } from '#core/GameCore';
import { CardUtils } from '#framework/util/CardUtils';
import { now } from '#model/now';
import { ITarvel } from '#network/ITarvel';

/** The suits that may be lent for a video. */
const SUITS = [2, 3, 4, 5, 6, 7, 8, 9, 10, 14];
/** Whoever has one of these is not offered it again. */
const ONCE = [3, 4, 6];

function hasSuit({ tables }: GameCore['gameMng'], suit: number) {
  const level = ITarvel.getCurPlayer()?.trProfile.nLevel ?? 1;
  const parts = [tables.scenesConfig, tables.cardbacksConfig, tables.ginEffectConfig].map((all) => all[suit]);
  const isOwn = parts.every((part) => part && (part.unlocked || (part.level > 0 && part.level <= level)));
  return isOwn || (tables.limitTimeSceneConfig[suit]?.endTime ?? 0) > now();
}

/** Three to choose from by chance: what the player does not have comes first. */
export function chooseSuits({ gameMng }: GameCore, random = Math.random): readonly number[] {
  const owned = SUITS.filter((suit) => hasSuit(gameMng, suit));
  const others = SUITS.filter((suit) => !owned.includes(suit));
  const again = owned.filter((suit) => !ONCE.includes(suit));
  return [...CardUtils.shuffleArray(others, random), ...CardUtils.shuffleArray(again, random)].slice(0, 3);
}
