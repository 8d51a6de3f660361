import type { Child, Node } from '#engine/node';
import { fitted } from '#framework/pieces/picture';
import { brightTile } from './brightTile';

/** A bright card with something on it; above and below there is room for words and a button. */
export const offerCard = (
  color: 'blue' | 'violet' | 'gold',
  frame: string,
  place: Parameters<typeof brightTile>[1],
  ...children: Child[]
): Node => brightTile(color, place, fitted(frame, 136, { y: 8 }), ...children).node;
