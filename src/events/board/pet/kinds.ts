import type { SoundName } from '#core/SoundName';
import { HOUR } from '#data/time';
import { GameUtils } from '#framework/util/GameUtils';
import type { FeedPetLevelInfoMsg } from '#network/protocol/generated/messages';

/** A kind of dragon: its egg and its moves. The moves are named after animations in the dragon's skeleton. */
export interface DragonKind {
  readonly name: string;
  /** Name of the egg's skin and pictures. */
  readonly egg: string;
  readonly walk: string;
  /** Walking speed as a multiple of the normal speed. */
  readonly speed: number;
  readonly flight?: string;
  /**
   * Special animation of a standing dragon, such as breathing fire, with a sound that starts `soundDelay` seconds
   * later.
   */
  readonly specialMove?: {
    readonly animation: string;
    readonly sound: SoundName;
    readonly soundDelay: number;
  };
}

const createBreathMove = (animation: string, substance: 'fire' | 'ice' | 'bubble', soundDelay = 1) => ({
  animation,
  sound: `pet_breathing_${substance}` as const,
  soundDelay,
});

export const DRAGON_KINDS: readonly DragonKind[] = [
  {
    name: 'Blaze',
    egg: 'huo',
    walk: 'walk_niu',
    speed: 2,
    flight: 'fly2',
    specialMove: createBreathMove('penhuo', 'fire'),
  },
  {
    name: 'Frostine',
    egg: 'bing',
    walk: 'walk_niu',
    speed: 2,
    specialMove: createBreathMove('penbin', 'ice'),
  },
  { name: 'Ebeneezer', egg: 'yan', walk: 'walk_tulong', speed: 0.5 },
  { name: 'Libelle', egg: 'yaojing', walk: 'walk', speed: 1, flight: 'fly2' },
  {
    name: 'Knucher',
    egg: 'xiyi',
    walk: 'walk',
    speed: 1,
    specialMove: createBreathMove('paopao', 'bubble', 0.8),
  },
  { name: 'Nidhogg', egg: 'niu', walk: 'walk_niu', speed: 2 },
  { name: 'Quetzalcoatl', egg: 'yumao', walk: 'walk', speed: 1, flight: 'fily' },
];

/** Ids of all dragons. There are two of each kind: 11 and 12 are of the first kind, 21 and 22 of the second. */
export const DRAGON_IDS = [1, 2].flatMap((copy) => DRAGON_KINDS.map((_, index) => 10 * (index + 1) + copy));

/** Kinds are counted from 1. */
export const getDragonKind = (dragonId: number) => Math.floor(dragonId / 10);
export const isFirstDragonOfKind = (dragonId: number) => dragonId % 10 === 1;

/** Returns how many coins a dragon produces per hour, for example "600/h". */
export function formatCoinsPerHour({ singleTime, singleGold }: FeedPetLevelInfoMsg) {
  const coinsPerHour = singleTime ? (HOUR / singleTime) * (singleGold ?? 0) : 0;
  return `${GameUtils.formatNumberWithRules(coinsPerHour)}/h`;
}
