import { REWARD } from '#data/rewards';
import { LETTER_PRIZE_ID, rosePrices, valentineGift } from '#rules/events/valentine';
import type { MessageData } from '../../messages';
import { defineHandlers, type ServerFeature, type RequestContext } from '../ServerFeature';
import { pickRandom, randomBetween } from '../chance';
import { toGoods } from '../rewards';
import { fillBoxes } from './fillBoxes';
import { createProgress } from './createProgress';

const LAST = rosePrices.length;
/** Positions of the letters in the word LOVE. */
const LETTER_POSITIONS = [1, 2, 3, 4];

const progress = createProgress(
  'valentine',
  {
    roses: 0,
    bouquet: 1,
    letters: [] as readonly number[],
    /** Whether the player found no letter in the last box. */
    hasMissed: false,
    boxes: 0,
    hasGift: false,
  },
  'roses',
);

function openBox(context: RequestContext): MessageData<'claimValentineReward'> {
  const own = progress.requireCurrent(context);
  const { bouquet, letters } = own;
  const price = rosePrices[bouquet - 1]!;
  const isGiftFirst = bouquet === LAST && !own.hasGift;
  if (own.roses < price || isGiftFirst)
    return {
      claimValentineFlower: false,
      curFlowers: own.roses,
      passKeyList: letters,
      tempRewardMessageList: [],
    };

  const letter = bouquet < LAST ? { rewardId: LETTER_PRIZE_ID, rewardNum: 1 } : null;
  const coins = () => ({ rewardId: REWARD.COINS, rewardNum: 1000 * bouquet * randomBetween(1, 5) });
  const { prizes, wonIndex, isFound } = fillBoxes(letter, coins, own.hasMissed);
  const prize = prizes[wonIndex]!;
  const held = isFound
    ? [...letters, pickRandom(LETTER_POSITIONS.filter((place) => !letters.includes(place)))]
    : letters;
  const isComplete = held.length === LETTER_POSITIONS.length;
  const next = {
    ...own,
    roses: own.roses - price,
    boxes: own.boxes + 1,
    hasMissed: !isFound,
    // The player needs a new set of letters for the next bouquet.
    ...(isComplete ? { bouquet: bouquet + 1, letters: [] } : { letters: held }),
  };
  progress.saveWithLedger(context, `box ${next.boxes}`, next, isFound ? {} : { coins: prize.rewardNum });
  return {
    claimValentineFlower: true,
    curFlowers: next.roses,
    passKeyList: held,
    passFlag: isComplete,
    ...prize,
    tempRewardMessageList: prizes,
  };
}

/**
 * The Valentine event: won games bring roses, which pay for boxes. Some boxes bring letters, and each complete word
 * LOVE makes a bouquet bloom.
 */
export const valentine: ServerFeature = {
  getGains(context, player, isWinner) {
    const own = progress.find(context, player);
    if (!own || !isWinner) return {};
    const valentineAddFlower = randomBetween(4, 12);
    progress.change(context, player, { ...own, roses: own.roses + valentineAddFlower });
    return { valentineAddFlower };
  },
  handlers: defineHandlers({
    getValentineAct(context) {
      const { roses, bouquet, hasGift, letters } = progress.last(context, context.player);
      return {
        endTime: progress.getEnd(context),
        curFlowers: roses,
        curSceneId: bouquet,
        claimBoxGift: hasGift,
        passKeyList: letters,
        flowersConsumeList: rosePrices,
      };
    },
    claimValentineReward: openBox,
    claimValentineGift(context) {
      const own = progress.requireCurrent(context);
      const isDue = own.bouquet === LAST && !own.hasGift;
      if (isDue)
        progress.saveWithLedger(
          context,
          'gift',
          { ...own, hasGift: true },
          toGoods(context.player, valentineGift),
        );
      return { claimBoxGift: isDue };
    },
  }),
};
