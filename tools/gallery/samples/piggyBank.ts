import type { PennybankRewardView } from '#store/piggyBank/PennybankRewardView';
import type { Samples } from '../sample';

export default {
  PENNY_BANK_VIEW: { player: ({ trProfile }) => (trProfile.moneyBoxValue = 38_500) },
  'PENNY_BANK_VIEW (full)': { player: ({ trProfile }) => (trProfile.moneyBoxValue = 612_500) },
  PENNY_BANK_REWARD_VIEW: { afterOpening: (view: PennybankRewardView) => view.setChips(38_500) },
} satisfies Samples;
