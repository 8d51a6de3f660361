import { prefab } from '#engine/prefab';
import type { Node } from '#engine/node';
import { button, type TextButton } from '#framework/pieces/buttons';
import { inLine } from '#framework/pieces/inLine';
import { money } from '#framework/pieces/money';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import type { Label } from '#engine/label';
import { TokensNotEnough } from '#store/notEnough/TokensNotEnough';
import { freeTokens } from './store/freeTokens';

const WIDTH = 560;
const ROW = { width: WIDTH - 64, height: 74 };
const START = -ROW.width / 2;

function row(caption: string, count: Label, take: TextButton): Node {
  take.node.x = -START - 12 - take.node.width / 2;
  return picture(
    'kit/row',
    ROW,
    picture('icon/token', { x: START + 42, width: 48, height: 48 }),
    Object.assign(count.node, { x: START + 80, y: 12 }),
    text(caption, 'second', { x: START + 80, y: -15, align: 'left' }),
    take,
  ).node;
}

const amount = (count = '') => text(count, 'heading', { align: 'left', ink: 'amount' });

export default prefab(TokensNotEnough, (view) => {
  view.balance = money('token', 0, { ink: 'bad', look: 'heading' });
  view.countLabel = amount();
  view.button = button('violet', '', { width: 150 }, () => view.onBuyClk());
  view.offer = row('Many games', view.countLabel, view.button);
  const offers = freeTokens(
    8,
    (caption, tokens, take) => row(caption, amount(`+${tokens.toLocaleString('en')}`), take),
    view.offer,
  );
  offers.node.y = -30;
  return [
    (view.blackBg = dimmer()),
    (view.popupBg = popupWindow({
      width: WIDTH,
      height: 490,
      title: text('NOT ENOUGH TOKENS', 'title'),
      content: [
        inLine({ gap: 14, y: 130 }, text('Please buy more to continue.', 'body'), view.balance.node),
        offers.node,
      ],
      buttons: [button('red', 'LOBBY', {}, () => view.onBackButtonClk())],
    })),
  ];
});
