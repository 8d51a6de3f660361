import { Component } from '#engine/component';
import type { Label } from '#engine/label';
import type { NodeProps } from '#engine/node';
import type { Picture } from '#engine/picture';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';

const ITEMS_PER_SUIT = 3;

/**
 * A lock on a table design that the player does not own. If they already own some of its items, the lock also shows how
 * many are missing.
 */
export class LockMark extends Component {
  static override readonly className: string = 'LockMark';
  icon!: Picture;
  label!: Label;

  set missingItemCount(count: number) {
    const isPart = count < ITEMS_PER_SUIT;
    this.node.active = count > 0;
    this.node.width = isPart ? 59 : 30;
    this.icon.node.x = isPart ? -16 : 0;
    this.label.string = isPart ? `${count}/${ITEMS_PER_SUIT}` : '';
  }
}

export function lockMark(props: NodeProps): LockMark {
  const icon = picture('glyph/lock', { width: 18, height: 18 });
  const label = text('', 'small', { x: 9, textColor: 'plain' });
  const mark = picture('kit/counter', { height: 26, ...props }, icon, label).node.addComponent(LockMark);
  mark.icon = icon;
  mark.label = label;
  return mark;
}
