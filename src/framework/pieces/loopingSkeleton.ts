import { make, type NodeProps } from '#engine/node';
import { Skeleton } from '#engine/skeleton/skeleton';

export interface Motion extends NodeProps {
  skin?: string;
  /** Start position in the animation, in seconds. Different values prevent neighbouring figures from moving in sync. */
  at?: number;
}

/** Creates an animated figure that repeats one of its animations. */
export function loopingSkeleton(
  path: string,
  animation: string,
  { skin, at = 0, ...place }: Motion = {},
): Skeleton {
  const made = make(Skeleton, place);
  made.path = path;
  if (skin) made.skin = skin;
  made.play(animation, true);
  made.advance(at);
  return made;
}
