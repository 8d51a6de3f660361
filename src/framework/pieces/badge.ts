import { Align } from '#engine/align';
import { Component } from '#engine/component';
import type { Label } from '#engine/label';
import type { NodeProps } from '#engine/node';
import { picture } from './picture';
import { text } from './text';

const HEIGHT = 24;
/** How far its middle lies within the corner. */
const INSET = 4;

/** Says how many new things there are, or "!" where nobody counts. Without any it is hidden. */
export class Badge extends Component {
  static override readonly className: string = 'Badge';
  /** Made when there is something to say: most never have anything. */
  label: Label | null = null;

  set count(count: number | '!') {
    this.node.active = !!count;
    if (!count) return;
    if (!this.label) this.node.add((this.label = text('', 'label', { ink: 'plain', y: 0.5 })));
    this.label.string = Number(count) > 99 ? '99+' : String(count);
    this.node.width = Math.max(HEIGHT, this.label.node.width + 14);
  }
}

/** Sits on the upper right corner of what it is put on, unless it is given a place. */
export function badge(count: number | '!' = 0, place?: NodeProps): Badge {
  const made = picture('kit/badge', { height: HEIGHT, ...place }).node.addComponent(Badge);
  made.count = count;
  if (!place)
    Object.assign(made.node.addComponent(Align), { right: INSET - HEIGHT / 2, top: INSET - HEIGHT / 2 });
  return made;
}
