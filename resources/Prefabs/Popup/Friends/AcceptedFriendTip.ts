import { DIRECTION } from '#data/GameData';
import { headIcon } from '#core/faces/FacebookIcon';
import { prefab } from '#engine/prefab';
import { text } from '#framework/pieces/text';
import { AcceptedFriendTip } from '#social/friends/AcceptedFriendTip';
import { toast } from './toast';

export const pictures = ['avatars'];

const LINE = { x: -112, align: 'left', room: 300 } as const;

export default prefab(AcceptedFriendTip, (view) => {
  view.outFrom = DIRECTION.Up;
  return toast(
    view,
    'right',
    { top: 66, width: 420, height: 112 },
    (view.facebookIcon = headIcon({ x: -160, y: 4, size: 78 })),
    text('You are game friends with', 'label', { ...LINE, y: 34 }),
    (view.nameLabel = text('', 'heading', { ...LINE, y: 10 })),
    text('now. You can send free coins to each other everyday!', 'label', {
      ...LINE,
      y: -23,
      wrap: 290,
    }),
  );
});
