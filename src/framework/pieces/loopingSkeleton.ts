import { make, type NodeProps } from '#engine/node';
import { Skeleton } from '#engine/skeleton/skeleton';

export interface Motion extends NodeProps {
  skin?: string;
  /** Seconds into the animation at which it begins: several side by side should not move as one. */
  at?: number;
}

/** A skeleton that goes round in one of its animations. */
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
