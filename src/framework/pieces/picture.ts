import { make, type Child, type NodeProps } from '#engine/node';
import { Picture } from '#engine/picture';

/** A picture by its name in the atlases; stretchable ones take any size. */
export function picture(frame: string, props?: NodeProps, ...children: Child[]): Picture {
  const made = make(Picture, props, ...children);
  made.frame = frame;
  return made;
}
