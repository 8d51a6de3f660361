import { make, type NodeProps } from '#engine/node';
import { Skeleton } from '#engine/skeleton/skeleton';

export interface LoopingSkeletonProps extends NodeProps {
  skin?: string;
  /** Start position in the animation, in seconds. Different values prevent neighbouring figures from moving in sync. */
  startSeconds?: number;
}

/** Creates an animated figure that repeats one of its animations. */
export function loopingSkeleton(
  path: string,
  animation: string,
  { skin, startSeconds = 0, ...nodeProps }: LoopingSkeletonProps = {},
): Skeleton {
  const made = make(Skeleton, nodeProps);
  made.path = path;
  if (skin) made.skin = skin;
  made.play(animation, true);
  made.advance(startSeconds);
  return made;
}
