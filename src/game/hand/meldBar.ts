import type { NodeProps } from '#engine/node';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';

export type GroupKind = 'run' | 'set' | 'deadwood';

/** The player's own cards are shown a little smaller than they are drawn. */
const LARGEST = 1.05;

/** Names a group of cards across their lower edge. Where they are few the name is smaller. */
export function meldBar(kind: GroupKind, name: string, props: NodeProps & { readonly width: number }) {
  const label = text(name, 'label');
  label.node.scale = Math.min(LARGEST, (props.width - 14) / label.node.width);
  return picture(`kit/meld-${kind}`, { ...props, height: 25 }, label).node;
}
