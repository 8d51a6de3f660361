import { AVATAR_COUNT, OWN_PHOTO } from '#data/avatars';
import { CURRENCY_CODE } from '#data/payment';
import { defaultItems } from '#rules/features/builtInItems';
import { sendMessage, type MessageData } from '../messages';
import { getFirstAvatar } from '../players/firstAvatar';
import type { Player } from '../players/types';
import { Refusal } from '../refusal';
import { defineHandlers, type ServerFeature } from './ServerFeature';
import { saveGoods } from './saveGoods';

/** Avatars that players can win in events and the battle pass, or buy at any time. */
const SPECIAL_AVATARS = [201, 202, 203].map((id) => ({
  id,
  level: 0,
  chips: 0,
  diamond: 100,
  unlocked: false,
}));
const ALL_AVATARS = [...Object.values(defaultItems.icons()), ...SPECIAL_AVATARS];

type Avatar = (typeof ALL_AVATARS)[number];

const ownsAvatar = ({ userId, icons: avatarIds, level }: Player, avatar: Avatar) =>
  avatar.id === getFirstAvatar(userId) ||
  avatarIds.includes(avatar.id) ||
  (avatar.level > 0 && avatar.level <= level);

const toAvatarList = (player: Player): MessageData<'iconlist'> => ({
  icons: ALL_AVATARS.map((avatar) => ({ ...avatar, unlocked: ownsAvatar(player, avatar) })),
});

/** Returns an avatar's price in the given currency, or 0 if the avatar is not sold for it. */
function getAvatarPrice({ chips: coinPrice, diamond: diamondPrice }: Avatar, currency: number | null) {
  if (currency === CURRENCY_CODE.COINS) return coinPrice;
  return currency === CURRENCY_CODE.DIAMONDS ? diamondPrice : 0;
}

/** Avatars for player profiles. Players can unlock them by reaching higher levels, buy them or win them. */
export const avatars: ServerFeature = {
  lists: { iconlist: ({ player }) => toAvatarList(player) },
  onPlayerChange(user, playerBefore, playerAfter) {
    if (playerAfter.icons.length !== playerBefore.icons.length)
      sendMessage(user, 'iconlist', toAvatarList(playerAfter));
  },
  handlers: defineHandlers({
    iconlist: ({ player }) => toAvatarList(player),
    /** Sells an avatar. If the player already owns it, only sends the list again. */
    unlockicons(context, { id, type: currency }) {
      const { user, player } = context;
      const { userId } = player;
      const avatar = ALL_AVATARS.find((avatar) => avatar.id === id);
      const price = avatar ? getAvatarPrice(avatar, currency) : 0;
      if (!avatar || !price) throw new Refusal(null, 'This avatar is not for sale.');
      if (ownsAvatar(player, avatar)) return sendMessage(user, 'iconlist', toAvatarList(player));
      const payment = currency === CURRENCY_CODE.COINS ? { coins: -price } : { diamonds: -price };
      saveGoods(context, `icon ${id} of ${userId}`, { ...payment, traits: { icons: [...player.icons, id] } });
    },
    editusericon({ user, players, player }, { i: id }) {
      const avatar = ALL_AVATARS.find((avatar) => avatar.id === id);
      const isOwned = id === OWN_PHOTO ? player.socialId !== '' : !!avatar && ownsAvatar(player, avatar);
      const hasPhoto = player.icon === OWN_PHOTO;
      // Players who replace their photo can take a standard avatar for free and keep it.
      const canTakeForFree = hasPhoto && id !== null && id >= 1 && id <= AVATAR_COUNT;
      if (id === null || !(isOwned || canTakeForFree))
        throw new Refusal(null, "You haven't unlocked this avatar yet.");
      players.changeTraits(player.userId, { icon: id, ...(!isOwned && { icons: [...player.icons, id] }) });
      user.setVariables({ i: String(id) });
    },
  }),
};
