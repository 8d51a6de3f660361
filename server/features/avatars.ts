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
const RARE = [201, 202, 203].map((id) => ({ id, level: 0, chips: 0, diamond: 100, unlocked: false }));
const ALL = [...Object.values(defaultItems.icons()), ...RARE];

const ownsAvatar = ({ userId, icons, level }: Player, icon: (typeof ALL)[number]) =>
  icon.id === getFirstAvatar(userId) || icons.includes(icon.id) || (icon.level > 0 && icon.level <= level);

const toAvatarList = (player: Player): MessageData<'iconlist'> => ({
  icons: ALL.map((icon) => ({ ...icon, unlocked: ownsAvatar(player, icon) })),
});

/** Avatars that players unlock with higher levels, buy or win, and use in their profile. */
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
      const icon = ALL.find((icon) => icon.id === id);
      const cost =
        type === CURRENCY_CODE.COINS ? icon?.chips : type === CURRENCY_CODE.DIAMONDS ? icon?.diamond : 0;
      if (!icon || !cost) throw new Refusal(null, 'This avatar is not for sale.');
      if (ownsAvatar(player, icon)) throw new Refusal(null, 'This avatar is yours already.');
      const price = type === CURRENCY_CODE.COINS ? { coins: -cost } : { diamonds: -cost };
      saveGoods(context, `icon ${id} of ${userId}`, { ...price, traits: { icons: [...player.icons, id] } });
    },
    editusericon({ user, players, player }, { i: id }) {
      const icon = ALL.find((icon) => icon.id === id);
      const canTakeForFree = player.icon === OWN_PHOTO && id !== null && id >= 1 && id <= AVATAR_COUNT;
      const isOwned = !!icon && ownsAvatar(player, icon);
      const isAllowed = id === OWN_PHOTO ? player.socialId !== '' : isOwned || canTakeForFree;
      if (id === null || !isAllowed) throw new Refusal(null, 'This avatar is not yours yet.');
      const isNew = id !== OWN_PHOTO && !isOwned;
      players.changeTraits(player.userId, { icon: id, ...(isNew && { icons: [...player.icons, id] }) });
      user.setVariables({ i: String(id) });
    },
  }),
};
