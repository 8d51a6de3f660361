import { Node } from '#engine/node';
import { prefab } from '#engine/prefab';
import { button } from '#framework/pieces/buttons';
import { inLine } from '#framework/pieces/inLine';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { dimmer, frame } from '#framework/pieces/windows';
import { RezUrideVIPLevelUpView } from '#older/rewards/RezUrideVIPLevelUpView';

export const pictures = ['prizes', 'gifts', 'outfits', 'outfits-more'];

const TILE = { width: 200, height: 150 };

export default prefab(RezUrideVIPLevelUpView, (view) => {
  view.left = new Node(
    { y: 40 },
    (view.icon = picture('')),
    (view.smallIcon = picture('', { y: -130, scale: 0.8 })),
  );
  view.right = frame(
    { x: 130, y: 30, width: 480, height: 340 },
    text('VIP Rewards', 'title', { y: 136 }),
    inLine(
      { y: 30, gap: 32 },
      picture('kit/row', TILE, (view.gift = picture('', { scale: 1.4 }))),
      picture(
        'kit/row',
        TILE,
        ...(view.suit = [picture('', { x: -30, scale: 0.8 }), picture('', { x: 50, angle: -8 })]),
      ),
    ),
    (view.coinsLabel = text('', 'name', { y: -94, room: 430 })),
  );
  view.claim = button('gold', 'CLAIM', { x: 130, y: -196, size: 'large', width: 220 }, () =>
    view.closeUI(),
  ).node;
  return [(view.blackBg = dimmer()), (view.popupBg = new Node({}, view.left, view.right, view.claim))];
});
