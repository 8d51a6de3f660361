import type { Child, Node } from '#engine/node';
import { fittedPicture } from '#framework/pieces/picture';
import { brightTile } from './brightTile';

/** Creates a bright card with a picture. There is room for text above the picture and for a button below. */
export const offerCard = (
  color: 'blue' | 'violet' | 'gold',
  frame: string,
  props: Parameters<typeof brightTile>[1],
  ...children: Child[]
): Node => brightTile(color, props, fittedPicture(frame, 136, { y: 8 }), ...children).node;
