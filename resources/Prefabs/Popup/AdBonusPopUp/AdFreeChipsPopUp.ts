import { prefab } from '#engine/prefab';
import { AdFreeChipsPopUp } from '#store/videos/AdFreeChipsPopUp';
import { amountOf, videoBonus } from './videoBonus';

export default prefab(AdFreeChipsPopUp, (view) =>
  videoBonus(view, {
    currency: 'coin',
    amount: amountOf('+10,000'),
    line: 'Watch Video to earn yourself Free Coins!',
    word: 'FREE CHIPS',
  }),
);
