import { LocalStorage } from '#framework/util/LocalStorage';

const { IS_STAIGHT_GIN_OPENED, IS_OKLAHOMA_GIN_OPENED } = LocalStorage.keys;

/** The rules of an unusual game mode. They open automatically once per device. `key` is the storage key for this. */
export interface ModeRules {
  readonly text: string;
  readonly key: string;
}

interface Variant {
  readonly name: string;
  /** The variant's colour in the lobby, for example on its level cards. */
  readonly color: 'blue' | 'gold' | 'pink';
  readonly icon: string;
  readonly help?: ModeRules;
}

/** The variants of the game, in the order of the server's `gtype`, which starts at 1. */
export const VARIANTS: readonly Variant[] = [
  { name: 'Knock&Gin', color: 'blue', icon: 'lobby/classic' },
  {
    name: 'Straight Gin',
    color: 'gold',
    icon: 'lobby/straight',
    help: {
      text: 'In Straight Gin, players can only go gin. Knocking is not allowed.',
      key: IS_STAIGHT_GIN_OPENED,
    },
  },
  {
    name: 'Oklahoma Gin',
    color: 'pink',
    icon: 'icon/bullseye',
    help: {
      text: 'In Oklahoma Gin, the value of upcard determines the maximum count at which players can knock. If the upcard is a spade, the hand will count double.',
      key: IS_OKLAHOMA_GIN_OPENED,
    },
  },
];

export { TARGET_SCORES } from '#rules/gin/variants';
