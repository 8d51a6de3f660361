import { FACES, OWN_PICTURE } from '#data/faces';
import { PAID_IN } from '#data/payment';
import { builtIn } from '#rules/house/builtInItems';
import { tell, type Told } from '../messages';
import { firstFace } from '../players/faces';
import type { Player } from '../players/types';
import { Refusal } from '../refusal';
import { answers, type Area } from './answers';
import { bookFor } from './booking';

/** Events give these, and they can be bought at any time. */
const RARE = [201, 202, 203].map((id) => ({ id, level: 0, chips: 0, diamond: 100, unlocked: false }));
const ALL = [...Object.values(builtIn.icons()), ...RARE];

const owns = ({ userId, icons, level }: Player, icon: (typeof ALL)[number]) =>
  icon.id === firstFace(userId) || icons.includes(icon.id) || (icon.level > 0 && icon.level <= level);

const listFor = (player: Player): Told<'iconlist'> => ({
  icons: ALL.map((icon) => ({ ...icon, unlocked: owns(player, icon) })),
});

/** The faces that players can have. */
export const icons: Area = {
  lists: { iconlist: ({ player }) => listFor(player) },
  changes(user, before, after) {
    if (after.icons.length !== before.icons.length) tell(user, 'iconlist', listFor(after));
  },
  answers: answers({
    iconlist: ({ player }) => listFor(player),
    unlockicons(caller, { id, type }) {
      const { player } = caller;
      const { userId } = player;
      const icon = ALL.find((icon) => icon.id === id);
      const isFor = type === PAID_IN.COINS ? icon?.chips : type === PAID_IN.DIAMONDS ? icon?.diamond : 0;
      if (!icon || !isFor) throw new Refusal(null, 'This avatar is not for sale.');
      if (owns(player, icon)) throw new Refusal(null, 'This avatar is yours already.');
      const price = type === PAID_IN.COINS ? { coins: -isFor } : { diamonds: -isFor };
      bookFor(caller, `icon ${id} of ${userId}`, { ...price, traits: { icons: [...player.icons, id] } });
    },
    editusericon({ user, players, player }, { i: id }) {
      const icon = ALL.find((icon) => icon.id === id);
      const hasNone = player.icon === OWN_PICTURE && id !== null && id >= 1 && id <= FACES;
      const isOwned = !!icon && owns(player, icon);
      const isHis = id === OWN_PICTURE ? player.socialId !== '' : isOwned || hasNone;
      if (id === null || !isHis) throw new Refusal(null, 'This avatar is not yours yet.');
      const isNew = id !== OWN_PICTURE && !isOwned;
      players.change(player.userId, { icon: id, ...(isNew && { icons: [...player.icons, id] }) });
      user.setVariables({ i: String(id) });
    },
  }),
};
