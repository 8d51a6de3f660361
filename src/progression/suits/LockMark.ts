import { Component } from '#engine/component';
import type { Label } from '#engine/label';
import type { NodeProps } from '#engine/node';
import type { Picture } from '#engine/picture';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';

const ITEMS = 3;

/**
 * A lock on a suit (a table design) that the player does not own. If only some of its items are missing, their number
 * is shown as well.
 */
export class LockMark extends Component {
  static override readonly className: string = 'LockMark';
  sign!: Picture;
  label!: Label;

  set missing(count: number) {
    const isPart = count < ITEMS;
    this.node.active = count > 0;
    this.node.width = isPart ? 59 : 30;
    this.sign.node.x = isPart ? -16 : 0;
    this.label.string = isPart ? `${count}/${ITEMS}` : '';
  }
}

export function lockMark(props: NodeProps): LockMark {
  const sign = picture('glyph/lock', { width: 18, height: 18 });
  const label = text('', 'small', { x: 9, ink: 'plain' });
  const mark = picture('kit/counter', { height: 26, ...props }, sign, label).node.addComponent(LockMark);
  return Object.assign(mark, { sign, label });
}
