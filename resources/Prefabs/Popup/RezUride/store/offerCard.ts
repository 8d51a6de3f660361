import type { Child, Node, NodeProps } from '#engine/node';
import { fitted, picture } from '#framework/pieces/picture';

/** A bright card with something on it; above and below there is room for words and a button. */
export const offerCard = (
  color: 'blue' | 'violet' | 'gold',
  frame: string,
  { width, height, ...place }: NodeProps & { width: number; height: number },
  ...children: Child[]
): Node =>
  picture(
    `kit/tile-${color}`,
    { ...place, width, height },
    picture('lobby/light-large', { width: width - 6, height: height - 4 }),
    fitted(frame, 136, { y: 8 }),
    ...children,
  ).node;
