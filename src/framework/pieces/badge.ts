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
  label!: Label;

  set count(count: number | '!') {
    this.label.string = Number(count) > 99 ? '99+' : String(count);
    this.node.width = Math.max(HEIGHT, this.label.node.width + 14);
    this.node.active = !!count;
  }
}

/** Sits on the upper right corner of what it is put on, unless it is given a place. */
export function badge(count: number | '!' = 0, place?: NodeProps): Badge {
  const label = text('', 'label', { ink: 'plain', y: 0.5 });
  const made = picture('kit/badge', { height: HEIGHT, ...place }, label).node.addComponent(Badge);
  made.label = label;
  made.count = count;
  if (!place)
    Object.assign(made.node.addComponent(Align), { right: INSET - HEIGHT / 2, top: INSET - HEIGHT / 2 });
  return made;
}
