import type { NodeProps } from '#engine/node';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';

export type GroupKind = 'run' | 'set' | 'deadwood';

/** Maximum scale of the text. It is above 1 because the player's hand is shown slightly smaller on phones. */
const MAX_TEXT_SCALE = 1.05;

/** Creates the labelled bar along the bottom edge of a group of cards. The text shrinks to fit narrow bars. */
export function meldBar(kind: GroupKind, labelText: string, props: NodeProps & { readonly width: number }) {
  const label = text(labelText, 'label');
  label.node.scale = Math.min(MAX_TEXT_SCALE, (props.width - 14) / label.node.width);
  return picture(`kit/meld-${kind}`, { ...props, height: 25 }, label).node;
}
