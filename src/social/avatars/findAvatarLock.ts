import type { GameCore } from '#core/GameCore';
import { REWARD } from '#data/rewards';
import type { Currency } from '#framework/pieces/money';
import { EVENT_AVATAR } from '#rules/events/avatars';
import { SEASON_ITEMS } from '#rules/features/battlePass';

/** What the player needs to unlock an avatar: money, a certain level, or an event where it can be won. */
export type AvatarLock =
  | { readonly price: number; readonly currency: Exclude<Currency, 'token'> }
  | { readonly level: number }
  | { readonly event: string };

/** Returns the name of the open event where the avatar can be won, or null. */
function findEventName(avatarId: number, { userMng }: GameCore) {
  const player = userMng?.myself;
  if (!player) return null;
  const { festivalProfile, battlePassProfile } = player;
  if (avatarId === EVENT_AVATAR.DRAGONS && festivalProfile.petState.isOpen) return 'dragon\nvalley';
  if (avatarId === EVENT_AVATAR.EASTER && festivalProfile.easterState.isOpen) return 'easter\nparty';
  return avatarId === SEASON_ITEMS[REWARD.ICON] && battlePassProfile.getEventOpenState() < 3
    ? 'opera\nseason'
    : null;
}

/** Returns what the player needs for the avatar, or null if it is not locked. */
export function findAvatarLock(avatarId: number, gameCore: GameCore): AvatarLock | null {
  const avatarConfig = gameCore.gameMng.catalog.iconConfig[avatarId];
  const level = gameCore.userMng?.myself?.nLevel ?? 1;
  if (!avatarConfig || avatarConfig.unlocked || (avatarConfig.level > 0 && avatarConfig.level <= level))
    return null;
  const event = findEventName(avatarId, gameCore);
  if (event) return { event };
  if (avatarConfig.chips > 0) return { price: avatarConfig.chips, currency: 'coin' };
  if (avatarConfig.diamond > 0) return { price: avatarConfig.diamond, currency: 'gem-stone' };
  return avatarConfig.level > 0 ? { level: avatarConfig.level } : null;
}
