import { headIcon, type FacebookIcon } from '#core/avatars/FacebookIcon';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { pictureButton } from '#framework/pieces/buttons';
import { checkMark } from '#framework/pieces/checkMark';
import { text } from '#framework/pieces/text';
import { BaseComponent } from '#framework/ui/RootComponent';
import { GameUtils } from '#framework/util/GameUtils';
import type { TarvelUser } from '#model/TarvelUser';

const MAX_NAME_LENGTH = 12;

export interface FriendChoice {
  readonly friend: TarvelUser;
  readonly isChosen: boolean;
}

/** A friend in the list for sending or requesting album cards. */
export class RezUrideCollectionFriendItem extends BaseComponent {
  static override readonly className: string = 'RezUrideCollectionFriendItem';

  HeadIcon!: FacebookIcon;
  NameLabel!: Label;
  checkNodes!: Node;
  friend: TarvelUser | null = null;

  show({ friend, isChosen }: FriendChoice) {
    if (friend !== this.friend) this.HeadIcon.initWithTarvelUser(friend);
    this.friend = friend;
    this.NameLabel.string = GameUtils.formatName(friend.strTRName, MAX_NAME_LENGTH);
    this.checkNodes.active = isChosen;
  }
}

export function friendItem(onClick: (friend: TarvelUser) => void): RezUrideCollectionFriendItem {
  const parts = {
    HeadIcon: headIcon({ size: 72, y: 14 }),
    NameLabel: text('', 'label', { y: -46, maxWidth: 104 }),
    checkNodes: checkMark({ x: 34, y: 40, scale: 1.2 }).node,
  };
  const button = pictureButton('kit/row', {}, () => item.friend && onClick(item.friend));
  button.node.add(parts.HeadIcon, parts.NameLabel, parts.checkNodes);
  const item = Object.assign(button.node.addComponent(RezUrideCollectionFriendItem), parts);
  return item;
}
