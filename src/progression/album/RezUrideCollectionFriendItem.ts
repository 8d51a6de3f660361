import { headIcon, type FacebookIcon } from '#core/avatars/FacebookIcon';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { pictureButton } from '#framework/pieces/buttons';
import { checkMark } from '#framework/pieces/checkMark';
import { text } from '#framework/pieces/text';
import { BaseComponent } from '#framework/ui/RootComponent';
import { GameUtils } from '#framework/util/GameUtils';
import type { TarvelUser } from '#model/TarvelUser';

const LONGEST_NAME = 12;

export interface FriendChoice {
  readonly friend: TarvelUser;
  readonly isChosen: boolean;
}

/** A friend in the list where the player chooses who gets an album card, or who is asked for one. */
export class RezUrideCollectionFriendItem extends BaseComponent {
  static override readonly className: string = 'RezUrideCollectionFriendItem';

  HeadIcon!: FacebookIcon;
  NameLabel!: Label;
  checkNodes!: Node;
  friend: TarvelUser | null = null;

  show({ friend, isChosen }: FriendChoice) {
    if (friend !== this.friend) this.HeadIcon.initWithTarvelUser(friend);
    this.friend = friend;
    this.NameLabel.string = GameUtils.formatName(friend.strTRName, LONGEST_NAME);
    this.checkNodes.active = isChosen;
  }
}

export function friendItem(onClick: (friend: TarvelUser) => void): RezUrideCollectionFriendItem {
  const parts = {
    HeadIcon: headIcon({ size: 72, y: 14 }),
    NameLabel: text('', 'label', { y: -46, room: 104 }),
    checkNodes: checkMark({ x: 34, y: 40, scale: 1.2 }).node,
  };
  const face = pictureButton('kit/row', {}, () => made.friend && onClick(made.friend));
  face.node.add(parts.HeadIcon, parts.NameLabel, parts.checkNodes);
  const made = Object.assign(face.node.addComponent(RezUrideCollectionFriendItem), parts);
  return made;
}
