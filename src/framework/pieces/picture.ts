import { backdrop } from '#art/theme';
import { make, type Child, type Node, type NodeProps } from '#engine/node';
import { Picture } from '#engine/picture';
import { screen } from '#engine/screen';

/** A picture by its name in the atlases; stretchable ones take any size. */
export function picture(frame: string, props?: NodeProps, ...children: Child[]): Picture {
  const made = make(Picture, props, ...children);
  made.frame = frame;
  return made;
}

/** As large as there is room for it, up to `most` times its own size. So is every picture that it shows later. */
export function fitInto(node: Node, room: { readonly width: number; readonly height: number }, most = 1) {
  const fit = () => {
    node.scale = Math.min(room.width / node.width, room.height / node.height, most);
  };
  node.on('resized', fit);
  fit();
}

/** A picture as large as there is room for it: it may grow a little beyond its own size. */
export function fitted(frame: string, size: number, props?: NodeProps): Node {
  const { node } = picture(frame, props);
  fitInto(node, { width: size, height: size }, 1.6);
  return node;
}

/** How much backgrounds have to grow on a screen wider or higher than they were drawn for. */
export const backdropScale = () =>
  Math.max(1, screen.width / backdrop.width, screen.height / backdrop.height);
