import { prefab } from '#engine/prefab';
import { AdFreeTokensPopUp } from '#store/videos/AdFreeTokensPopUp';
import { amountOf, videoBonus } from './videoBonus';

export default prefab(AdFreeTokensPopUp, (view) =>
  videoBonus(view, {
    currency: 'coin',
    amount: amountOf('+2,000'),
    line: 'Watch Video to earn yourself Free Tokens!',
    word: 'FREE TOKENS',
  }),
);
