import type { NodeProps } from '#engine/node';
import { picture } from './picture';
import { text } from './text';

/** Creates a coloured tag with a few words, such as how a hand was won. */
export function tag(
  color: 'gold' | 'green' | 'blue' | 'violet' | 'red',
  labelText: string,
  props?: NodeProps,
) {
  const label = text(labelText, 'label', { y: 1, textColor: color === 'gold' ? 'onGold' : 'plain' });
  return picture(`kit/tag-${color}`, { width: label.node.width + 28, height: 26, ...props }, label);
}
