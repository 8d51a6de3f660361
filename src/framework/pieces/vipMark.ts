import { Component } from '#engine/component';
import type { Label } from '#engine/label';
import type { NodeProps } from '#engine/node';
import { picture } from './picture';
import { text } from './text';

/** Shows a player's VIP level. Hidden if the level is 0. */
export class VipMark extends Component {
  static override readonly className: string = 'VipMark';
  label!: Label;

  set level(level: number) {
    this.node.active = level > 0;
    this.label.string = `VIP ${level}`;
  }
}

export function vipMark(props?: NodeProps): VipMark {
  const label = text('', 'label', { y: 1, textColor: 'onGold' });
  const mark = picture('kit/tag-gold', { width: 68, height: 26, ...props }, label).node.addComponent(VipMark);
  mark.label = label;
  return mark;
}
