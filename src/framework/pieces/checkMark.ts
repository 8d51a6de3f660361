import type { NodeProps } from '#engine/node';
import { picture } from './picture';

/** Creates a green check mark for something that has been collected or selected. */
export const checkMark = (props?: NodeProps) =>
  picture('kit/round-green', { scale: 1.5, ...props }, picture('glyph/check', { width: 22, height: 22 }));
