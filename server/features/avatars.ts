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

const ownsAvatar = ({ userId, icons, level }: Player, icon: Avatar) =>
  icon.id === getFirstAvatar(userId) || icons.includes(icon.id) || (icon.level > 0 && icon.level <= level);

const toAvatarList = (player: Player): MessageData<'iconlist'> => ({
  icons: ALL_AVATARS.map((icon) => ({ ...icon, unlocked: ownsAvatar(player, icon) })),
});

/** Returns an avatar's price in the given currency, or 0 if the avatar is not sold for it. */
function getAvatarPrice({ chips, diamond }: Avatar, currency: number | null) {
  if (currency === CURRENCY_CODE.COINS) return chips;
  return currency === CURRENCY_CODE.DIAMONDS ? diamond : 0;
}

/** Avatars for player profiles. Players can unlock them by reaching higher levels, buy them or win them. */
export const avatars: ServerFeature = {
  lists: { iconlist: ({ player }) => toAvatarList(player) },
  onPlayerChange(user, before, after) {
    if (after.icons.length !== before.icons.length) sendMessage(user, 'iconlist', toAvatarList(after));
  },
  handlers: defineHandlers({
    iconlist: ({ player }) => toAvatarList(player),
    unlockicons(context, { id, type }) {
      const { player } = context;
      const { userId } = player;
      const icon = ALL_AVATARS.find((icon) => icon.id === id);
      const price = icon ? getAvatarPrice(icon, type) : 0;
      if (!icon || !price) throw new Refusal(null, 'This avatar is not for sale.');
      if (ownsAvatar(player, icon)) throw new Refusal(null, 'You already own this avatar.');
      const payment = type === CURRENCY_CODE.COINS ? { coins: -price } : { diamonds: -price };
      saveGoods(context, `icon ${id} of ${userId}`, { ...payment, traits: { icons: [...player.icons, id] } });
    },
    editusericon({ user, players, player }, { i: id }) {
      const icon = ALL_AVATARS.find((icon) => icon.id === id);
      const isOwned = id === OWN_PHOTO ? player.socialId !== '' : !!icon && ownsAvatar(player, icon);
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
