import { make, type NodeProps } from '#engine/node';
import { Skeleton } from '#engine/skeleton/skeleton';

export interface LoopingSkeletonProps extends NodeProps {
  skin?: string;
  /** Start position in the animation, in seconds. Different values keep neighbouring figures from moving in sync. */
  startSeconds?: number;
}

/** Creates an animated figure that repeats one of its animations. */
export function loopingSkeleton(
  path: string,
  animation: string,
  { skin, startSeconds = 0, ...nodeProps }: LoopingSkeletonProps = {},
): Skeleton {
  const skeleton = make(Skeleton, nodeProps);
  skeleton.path = path;
  if (skin) skeleton.skin = skin;
  skeleton.play(animation, true);
  skeleton.advance(startSeconds);
  return skeleton;
}
