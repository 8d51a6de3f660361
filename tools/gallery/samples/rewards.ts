import type { RezUrideRewardView } from '#store/rewards/RezUrideRewardView';
import type { Samples } from '../sample';

export default {
  REWARD_VIEW: {
    afterOpening: (view: RezUrideRewardView) => view.setReward(null, '150,000', { x: 0, y: 0 }, 1),
  },
  'REWARD_VIEW (diamonds)': { afterOpening: (view: RezUrideRewardView) => view.setIsDiamond('20') },
  'REWARD_VIEW (time)': {
    afterOpening(view: RezUrideRewardView) {
      view.setReward(null, '3Days');
      view.setSpecialIcon(1);
    },
  },
  'REWARD_VIEW (suit)': {
    afterOpening(view: RezUrideRewardView) {
      view.setLocalResIcon('outfit/scene-8', '', 1.9);
      view.setCardBack('outfit/back-8');
    },
  },
  'REWARD_VIEW (card)': { afterOpening: (view: RezUrideRewardView) => view.setCollection(64) },
  PROMOTION_REWARD_VIEW: {
    afterOpening: (view: RezUrideRewardView) => view.setReward(null, '300,000', { x: 0, y: 0 }, 1),
  },
  'REWARD_VIEW (book)': {
    afterOpening(view: RezUrideRewardView) {
      view.setIsCollectionUnlock();
      view.collectionIcon.frame = 'collection/book-2';
    },
  },
} satisfies Samples;
