import { REFUSAL } from '#data/refusals';
import { REWARD } from '#data/rewards';
import { tell } from '../../messages';
import type { Player } from '../../players/types';
import { Refusal } from '../../refusal';
import { answers, type Area, type House } from '../answers';
import { today, untilTomorrow } from '../days';
import { toGoods } from '../rewards';
import { ownsItem } from '../suits';
import { createProgress } from './progress';

const SUIT = 8;
/** All of its parts have this number. */
const ITEM = 6;
const PARTS = [REWARD.SCENE, REWARD.CARD_BACK, REWARD.GIN_EFFECT];

/** `day` is the last one on which he has got something, since the epoch. */
const progress = createProgress('costumes', { day: 0 }, undefined, 1);

function read(house: House, player: Player) {
  const own = progress.last(house, player);
  return {
    own,
    left: Math.max(progress.endOf(house) - player.now, 0),
    /** From 1; 0 when he has all of them. */
    next: PARTS.findIndex((_, kind) => !ownsItem(player, SUIT, kind)) + 1,
    wait: own.day === today(player) ? untilTomorrow(player) : 0,
  };
}

/** Whoever comes on three days gets a suit, a part of it each day. */
export const costumes: Area = {
  entersLobby(caller) {
    const { left, next, wait } = read(caller, caller.player);
    if (left && next) tell(caller.user, 'halloween', { is: [left, next, wait] });
  },
  answers: answers({
    claimhalloween(caller) {
      const { player } = caller;
      const { own, left, next, wait } = read(caller, player);
      if (!left) throw new Refusal(REFUSAL.HALLOWEEN_IS_OVER, 'Halloween is over.');
      if (!next || wait) throw new Refusal(null, 'Come back tomorrow for the next part.');
      const part = { key: PARTS[next - 1]!, value: ITEM };
      progress.book(caller, `part ${next}`, { ...own, day: today(player) }, toGoods(player, [part]));
      return { is: [next, untilTomorrow(player)] };
    },
  }),
};
