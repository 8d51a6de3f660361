import { raised } from '#art/theme';
import { Node } from '#engine/node';
import { prefab } from '#engine/prefab';
import { priceButton } from '#framework/pieces/buttons';
import { picture } from '#framework/pieces/picture';
import { headline, text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { RezUrideStoreItemsItem } from '#store/RezUrideStoreItemsItem';
import { RezUrideBuyAutoSortView } from '#store/timed/RezUrideBuyAutoSortView';

/** What they cost until the server says so. */
const OFFERS = [
  { exchangeId: 4, time: '7 Days', price: 30, color: 'blue' },
  { exchangeId: 5, time: '30 Days', price: 70, color: 'violet' },
  { exchangeId: 6, time: 'Lifetime', price: 300, color: 'gold' },
] as const;
const CARD = { width: 236, height: 170 };

const cards = () =>
  OFFERS.map(({ exchangeId, time, price, color }, index) => {
    const card = new Node({ x: (index - 1) * (CARD.width + 14), y: -56 }).addComponent(
      RezUrideStoreItemsItem,
    );
    const place = { width: CARD.width - 32, y: -36 };
    const button = priceButton('green', 'gem-stone', price, place, () => card.onBuyByDiamonds());
    card.node.add(picture('kit/row', CARD), headline(time, 30, raised[color].edge, { y: 44 }), button);
    return Object.assign(card, { type: 2, exchangeId, button } as const);
  });

export default prefab(RezUrideBuyAutoSortView, (view) => [
  (view.blackBg = dimmer()),
  (view.popupBg = popupWindow({
    width: 820,
    height: 400,
    title: text('Auto Sort', 'title'),
    content: [
      text('Auto Sort can help minimize your deadwood and win easier!', 'body', { y: 104 }),
      text('Unlock now to try it out!', 'body', { y: 72 }),
      ...cards(),
    ],
    onClose: () => view.closeUI(),
  })),
]);
