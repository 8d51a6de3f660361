import { REFUSAL } from '#data/refusals';
import { REWARD } from '#data/rewards';
import { ALL_OPEN_LEVEL, flowerPrices, KEY_COINS } from '#rules/events/mothersDay';
import { sendMessage, type MessageData } from '../../messages';
import type { Player } from '../../players/types';
import { Refusal } from '../../refusal';
import {
  defineHandlers,
  type ServerFeature,
  type RequestContext,
  type ServerContext,
} from '../ServerFeature';
import { randomBetween } from '../chance';
import { getCurrentDay } from '../timeLimits';
import type { Goods } from '../shopItems';
import { fillBoxes } from './fillBoxes';
import { scaleByStake } from './scaleByStake';
import { createProgress } from './createProgress';

/** Prize type of the item that unlocks the next basket. */
const UNLOCK_ITEM_TYPE = 0;
const LAST_BASKET_REWARD = { coins: 15_000, diamonds: 50 };

const MAX_FLOWERS_PER_DAY = 80;

/**
 * Creates one of the two versions of the Mother's Day event. The next basket is unlocked by a key in the orchard
 * (`mothersDay`) and by scissors in the flower shop (`carnations`). Once all baskets are unlocked, boxes in the orchard
 * can still contain keys, which then pay coins.
 */
function createBasketEvent(event: 'mothersDay' | 'carnations') {
  const progress = createProgress(
    event,
    {
      flowers: 0,
      /** Number of completed baskets. Completing the fourth one also pays `LAST_BASKET_REWARD`. */
      unlocked: 0,
      hasMissed: false,
      boxes: 0,
      day: 0,
      ofDay: 0,
    },
    'flowers',
    1,
  );
  const areAllUnlocked = (unlocked: number) => unlocked >= flowerPrices.length;

  return {
    isOpen: ({ calendar }: ServerContext) => calendar.getRun(event) !== null,
    getState(context: RequestContext): MessageData<'motherday'> {
      const { flowers, unlocked } = progress.getLatest(context, context.player);
      return {
        endtime: progress.getEnd(context),
        flowers,
        level: areAllUnlocked(unlocked) ? ALL_OPEN_LEVEL : 2 * unlocked,
        upto: ['', '', '', `1@${LAST_BASKET_REWARD.coins}&2@${LAST_BASKET_REWARD.diamonds}`],
      };
    },
    openBox(context: RequestContext): MessageData<'claimmotherday'> {
      const state = progress.findCurrent(context, context.player);
      if (!state) throw new Refusal(REFUSAL.EVENT_IS_OVER, "The Mother's Day event is over.");
      const hadAllBaskets = areAllUnlocked(state.unlocked);
      const basket = Math.min(state.unlocked, flowerPrices.length - 1);
      const price = flowerPrices[basket]!;
      if (state.flowers < price) throw new Refusal(null, 'Win more games to open this basket.');
      const hasUnlockItem = !hadAllBaskets || event === 'mothersDay';
      const unlockItem = hasUnlockItem ? { type: UNLOCK_ITEM_TYPE, count: 1 } : null;
      const createCoins = () => ({
        type: REWARD.COINS,
        count: 1000 * (basket + 1) * randomBetween(1, 5),
      });
      const { prizes, wonIndex, isFound } = fillBoxes(unlockItem, createCoins, state.hasMissed);
      const isBasketUnlocked = isFound && !hadAllBaskets;
      const newState = {
        ...state,
        flowers: state.flowers - price,
        boxes: state.boxes + 1,
        hasMissed: !isFound,
        unlocked: state.unlocked + Number(isBasketUnlocked),
      };
      let goods: Goods = { coins: 0 };
      if (!isFound) goods = { coins: prizes[wonIndex]!.count };
      else if (hadAllBaskets) goods = { coins: KEY_COINS };
      else if (areAllUnlocked(newState.unlocked)) goods = LAST_BASKET_REWARD;
      progress.saveWithGoods(context, `box ${newState.boxes}`, newState, goods);
      return { reward: prizes, gifts: wonIndex + 1, flowers: newState.flowers };
    },
    addFlowers(context: ServerContext, player: Player, stake: number) {
      const state = progress.findCurrent(context, player);
      if (!state) return 0;
      const day = getCurrentDay(player);
      const flowersToday = state.day === day ? state.ofDay : 0;
      const count = Math.min(scaleByStake(stake, 5, 15), MAX_FLOWERS_PER_DAY - flowersToday);
      progress.save(context, player, {
        ...state,
        flowers: state.flowers + count,
        day,
        ofDay: flowersToday + count,
      });
      return count;
    },
  };
}

const orchard = createBasketEvent('mothersDay');
const flowerShop = createBasketEvent('carnations');

/**
 * The Mother's Day event: players earn flowers by winning games and spend them on boxes in four baskets. The baskets
 * are unlocked one after another.
 */
export const mothersDay: ServerFeature = {
  getGains(context, player, isWinner, stake) {
    const wonFlowers =
      isWinner &&
      (orchard.addFlowers(context, player, stake) || flowerShop.addFlowers(context, player, stake));
    return wonFlowers ? { motherDayGift: wonFlowers } : {};
  },
  handlers: defineHandlers({
    // The lobby always sends this request because it does not know which version of the event is open.
    motherday(context) {
      if (!flowerShop.isOpen(context)) return orchard.getState(context);
      sendMessage(context.user, 'motherdayV2', flowerShop.getState(context));
      return undefined;
    },
    motherdayV2: flowerShop.getState,
    claimmotherday: orchard.openBox,
    claimmotherdayV2: flowerShop.openBox,
  }),
};
