import { getPacks } from '#core/money/packs';
import { Node } from '#engine/node';
import { prefab } from '#engine/prefab';
import { raised } from '#art/theme';
import { balance } from '#framework/pieces/balance';
import { inLine } from '#framework/pieces/inLine';
import { money } from '#framework/pieces/money';
import { picture } from '#framework/pieces/picture';
import { headline, text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { RezUrideTokenStoreView } from '#store/tokens/RezUrideTokenStoreView';
import { freeTokens } from './store/freeTokens';
import { packCard } from './store/packCard';

export const pictures = ['lobby', 'store'];

const CARD = { width: 286, height: 246 };
const GAP = 14;
const WIDTH = 3 * CARD.width + 4 * GAP + 32;
const HEIGHT = 612;

const placeOf = (index: number) => ({
  x: ((index % 3) - 1) * (CARD.width + GAP),
  y: (index < 3 ? 0.5 : -0.5) * (CARD.height + GAP),
});

/** What costs nothing comes first. */
function freeCard(): Node {
  const offers = freeTokens(12, (_, tokens, take) =>
    inLine({ gap: 12 }, money('coin', tokens, { look: 'heading', ink: 'plain' }).node, take.node),
  );
  offers.node.y = -36;
  return picture(
    'kit/tile-gold',
    { ...placeOf(0), ...CARD },
    picture('lobby/light-large', { width: CARD.width - 6, height: CARD.height - 4 }),
    headline('FREE TOKENS', 30, raised.gold.edge, { y: CARD.height / 2 - 40 }),
    offers.node,
  ).node;
}

export default prefab(RezUrideTokenStoreView, (view) => {
  view.packs = new Node();
  view.makeCards = () =>
    getPacks('tokens')
      .toSorted((a, b) => Number(a.count) - Number(b.count))
      .map((pack, index) => packCard(pack, index + 1, 'tokens', { ...placeOf(index + 1), ...CARD }).node);
  view.balance = balance('coin', { x: 130 - WIDTH / 2, y: HEIGHT / 2 - 36 });
  view.popupBg = popupWindow({
    width: WIDTH,
    height: HEIGHT,
    title: text('TOKEN STORE', 'title'),
    content: [freeCard(), view.packs],
    onClose: () => view.closeUI(),
  });
  view.popupBg.add(view.balance.node);
  return [(view.blackBg = dimmer()), view.popupBg];
});
