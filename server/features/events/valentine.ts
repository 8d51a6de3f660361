import { REWARD } from '#data/rewards';
import { LETTER_PRIZE_ID, rosePrices, valentineGift } from '#rules/events/valentine';
import type { MessageData } from '../../messages';
import { defineHandlers, type ServerFeature, type RequestContext } from '../ServerFeature';
import { pickRandom, randomBetween } from '../chance';
import { toGoods } from '../rewards';
import { fillBoxes } from './fillBoxes';
import { createProgress } from './createProgress';

const LAST_BOUQUET = rosePrices.length;
/** Positions of the letters in the word LOVE. */
const LETTER_POSITIONS = [1, 2, 3, 4];

const progress = createProgress(
  'valentine',
  {
    roses: 0,
    bouquet: 1,
    letters: [] as readonly number[],
    /** Whether the player found no letter in the previous box. */
    hasMissed: false,
    boxes: 0,
    hasGift: false,
  },
  'roses',
);

function openBox(context: RequestContext): MessageData<'claimValentineReward'> {
  const state = progress.requireCurrent(context);
  const { bouquet, letters } = state;
  const price = rosePrices[bouquet - 1]!;
  const mustClaimGift = bouquet === LAST_BOUQUET && !state.hasGift;
  if (state.roses < price || mustClaimGift)
    return {
      claimValentineFlower: false,
      curFlowers: state.roses,
      passKeyList: letters,
      tempRewardMessageList: [],
    };

  const letter = bouquet < LAST_BOUQUET ? { rewardId: LETTER_PRIZE_ID, rewardNum: 1 } : null;
  const createCoins = () => ({ rewardId: REWARD.COINS, rewardNum: 1000 * bouquet * randomBetween(1, 5) });
  const { prizes, wonIndex, isFound } = fillBoxes(letter, createCoins, state.hasMissed);
  const prize = prizes[wonIndex]!;
  const missingLetters = LETTER_POSITIONS.filter((position) => !letters.includes(position));
  const newLetters = isFound ? [...letters, pickRandom(missingLetters)] : letters;
  const isComplete = newLetters.length === LETTER_POSITIONS.length;
  const newState = {
    ...state,
    roses: state.roses - price,
    boxes: state.boxes + 1,
    hasMissed: !isFound,
    // The player needs a new set of letters for the next bouquet.
    ...(isComplete ? { bouquet: bouquet + 1, letters: [] } : { letters: newLetters }),
  };
  progress.saveWithGoods(
    context,
    `box ${newState.boxes}`,
    newState,
    isFound ? {} : { coins: prize.rewardNum },
  );
  return {
    claimValentineFlower: true,
    curFlowers: newState.roses,
    passKeyList: newLetters,
    passFlag: isComplete,
    ...prize,
    tempRewardMessageList: prizes,
  };
}

/**
 * The Valentine's Day event: players earn roses by winning games and spend them on boxes. Some boxes contain letters,
 * and each complete word LOVE makes a bouquet bloom.
 */
export const valentine: ServerFeature = {
  getGains(context, player, isWinner) {
    const state = progress.findCurrent(context, player);
    if (!state || !isWinner) return {};
    const wonRoses = randomBetween(4, 12);
    progress.save(context, player, { ...state, roses: state.roses + wonRoses });
    return { valentineAddFlower: wonRoses };
  },
  handlers: defineHandlers({
    getValentineAct(context) {
      const { roses, bouquet, hasGift, letters } = progress.getLatest(context, context.player);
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
      const state = progress.requireCurrent(context);
      const isDue = state.bouquet === LAST_BOUQUET && !state.hasGift;
      if (isDue)
        progress.saveWithGoods(
          context,
          'gift',
          { ...state, hasGift: true },
          toGoods(context.player, valentineGift),
        );
      return { claimBoxGift: isDue };
    },
  }),
};
