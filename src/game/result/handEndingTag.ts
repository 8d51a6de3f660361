import type { NodeProps } from '#engine/node';
import { tag } from '#framework/pieces/tag';

const COLORS = { gin: 'gold', knock: 'blue', undercut: 'red' } as const;

/** How a hand can end. */
export type HandEnding = keyof typeof COLORS;

export const handEndingTag = (way: HandEnding, props?: NodeProps) =>
  tag(COLORS[way], way.toUpperCase(), props);
