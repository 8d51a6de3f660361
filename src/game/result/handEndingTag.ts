import type { NodeProps } from '#engine/node';
import { tag } from '#framework/pieces/tag';

const COLORS = { gin: 'gold', knock: 'blue', undercut: 'red' } as const;

export type HandEnding = keyof typeof COLORS;

export const handEndingTag = (ending: HandEnding, props?: NodeProps) =>
  tag(COLORS[ending], ending.toUpperCase(), props);
