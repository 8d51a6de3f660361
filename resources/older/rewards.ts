import type { Node } from '#engine/node';
import { prefab } from '#engine/prefab';
import { iconButton } from '#framework/pieces/buttons';
import { loadingBar } from '#framework/pieces/loadingBar';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { itemView, suitOffer } from '../Prefabs/Popup/RezUride/profile/customizePage';
import {
  RezUrideCustomizeSuitInnerItem,
  RezUrideCustomizeSuitItem,
} from '#older/rewards/RezUrideCustomizeSuitItem';
import { RezUrideVIPView } from '#older/rewards/RezUrideVIPView';

export const pictures = ['prizes', 'outfits', 'outfits-more', 'store', 'lobby'];

export const vipPager = prefab(RezUrideVIPView, (view) => [
  (view.blackBg = dimmer()),
  (view.popupBg = popupWindow({
    width: 560,
    height: 480,
    title: (view.nameLabel = text('VIP', 'title')),
    content: [
      (view.badge = picture('', { y: 60 })),
      iconButton('back', 'quiet', { x: -210, y: 60 }, () => view.onPageClk(-1)),
      iconButton('next', 'quiet', { x: 210, y: 60 }, () => view.onPageClk(1)),
      (view.progress = loadingBar({ y: -110, width: 340 })),
      (view.percentLabel = text('', 'label', { y: -110, ink: 'plain' })),
      (view.missingLabel = text('', 'name', { y: -154 })),
    ],
    onClose: () => view.closeUI(),
  })),
]);

function innerItem(typeId: number): RezUrideCustomizeSuitInnerItem {
  const plain = itemView(typeId);
  const { node, bg, usedNode, newNode, lock } = plain;
  const item = node.addComponent(RezUrideCustomizeSuitInnerItem);
  const price = text('', 'label', { ink: 'plain' });
  const ownedNode = text('Owned', 'small', { x: 20, y: 50, ink: 'good' }).node;
  node.x = -470 + typeId * 164;
  newNode.active = false;
  node.add(ownedNode, picture('kit/counter', { x: -22, y: 50, width: 62, height: 24 }, price));
  return Object.assign(item, { bg, usedNode, newNode, lock, typeId, ownedNode, diamongLabel: price });
}

/** One suit: table + card back + gin effect =, and what it costs. */
export function suitRow(suitId: number, y: number): Node {
  const row = picture('kit/panel', { y, width: 1100, height: 148, scale: 0.8 }).node;
  const view = row.addComponent(RezUrideCustomizeSuitItem);
  view.suitId = suitId;
  view.items = [0, 1, 2].map(innerItem);
  view.offer = suitOffer();
  view.offer.node.x = 420;
  const signs = ['+', '+', '='].map((sign, index) => text(sign, 'title', { x: -388 + 164 * index }));
  row.add(...view.items, ...signs, view.offer);
  return row;
}
