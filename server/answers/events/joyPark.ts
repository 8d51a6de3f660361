import { REWARD } from '#data/rewards';
import { PARK_GIFT, parkPrice, tentCoins } from '#rules/events/joyPark';
import type { Told } from '../../messages';
import { answers, type Area, type Caller } from '../answers';
import { pick, within } from '../chance';
import { toGoods, type Reward } from '../rewards';
import { createProgress } from './progress';

const FIRST_BONUS = 30;
const BOXES = 10;

const progress = createProgress(
  'joyPark',
  {
    coins: 0,
    tent: 1,
    opened: [] as readonly number[],
    hasBonus: false,
    hasGift: false,
  },
  'coins',
);

const drawPrize = (): Reward =>
  within(1, 3) < 3
    ? { key: REWARD.COINS, value: 500 * within(2, 10) }
    : { key: pick([REWARD.AUTO_SORT, REWARD.PRIVATE, REWARD.DISCARD_READER]), value: 1 };

function open(caller: Caller, pos: number): Told<'unlockJoyParkActPos'> {
  const own = progress.need(caller);
  const price = parkPrice(own.tent);
  const isThere = pos >= 1 && pos <= BOXES && !own.opened.includes(pos);
  if (!isThere || own.coins < price) return { pos, claim: false };

  const prize = drawPrize();
  const opened = [...own.opened, pos];
  const isPass = opened.length === BOXES;
  const passReward = isPass ? tentCoins[own.tent - 1]! : 0;
  const goods = toGoods(caller.player, [prize, { key: REWARD.COINS, value: passReward }]);
  // The last tent stays, with all its boxes open.
  const next = isPass && own.tent < tentCoins.length ? { tent: own.tent + 1, opened: [] } : { opened };
  const what = `tent ${own.tent}, box ${pos}`;
  progress.book(caller, what, { ...own, ...next, coins: own.coins - price }, goods);
  return { pos, claim: true, rewardId: prize.key, rewardNum: prize.value, isPass, passReward };
}

/** Won games bring coins of a fair, which open the gift boxes in its tents. */
export const joyPark: Area = {
  gains(house, player, isWinner) {
    const own = progress.find(house, player);
    if (!own || !isWinner) return {};
    const joyParkCoinCount = within(15, 35);
    progress.change(house, player, { ...own, coins: own.coins + joyParkCoinCount });
    return { joyParkCoinCount };
  },
  answers: answers({
    getJoyParkAct(caller) {
      const own = progress.last(caller, caller.player);
      return {
        endTime: progress.endOf(caller),
        joyCoinCount: own.coins,
        curSceneId: own.tent,
        claimBoxGift: own.hasGift,
        claimPosList: own.opened,
        claimInitReward: own.hasBonus,
        boxCount: BOXES,
      };
    },
    unlockJoyParkActPos: (caller, { i }) => open(caller, i ?? 0),
    claimInitJoyParkActReward(caller) {
      const own = progress.need(caller);
      const next = { ...own, coins: own.coins + FIRST_BONUS, hasBonus: true };
      return { joyCoinCount: progress.book(caller, 'first bonus', next) ? FIRST_BONUS : 0 };
    },
    claimJoyParkActActBoxGift(caller) {
      const own = progress.need(caller);
      const isDue = own.tent === tentCoins.length && own.opened.length === BOXES && !own.hasGift;
      if (isDue) progress.book(caller, 'final gift', { ...own, hasGift: true }, { coins: PARK_GIFT });
      return { claimBoxGift: isDue };
    },
  }),
};
