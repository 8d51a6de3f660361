import { prefab } from '#engine/prefab';
import { AdFreeGemsPopUp } from '#store/videos/AdFreeGemsPopUp';
import { amountOf, videoBonus } from './videoBonus';

export default prefab(AdFreeGemsPopUp, (view) =>
  videoBonus(view, {
    currency: 'gem-stone',
    amount: amountOf('+5'),
    line: 'Watch Video to earn yourself 5 Gems!',
    word: 'FREE GEMS',
  }),
);
