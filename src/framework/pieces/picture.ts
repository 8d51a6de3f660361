import { backdropSize } from '#art/theme';
import { make, type Child, type Node, type NodeProps } from '#engine/node';
import { Picture } from '#engine/picture';
import { screen } from '#engine/screen';

/** Creates a picture by its name in an atlas. Stretchable pictures keep their borders at any size. */
export function picture(frame: string, props?: NodeProps, ...children: Child[]): Picture {
  const made = make(Picture, props, ...children);
  made.frame = frame;
  return made;
}

/**
 * Scales a node to fit an area, at most to `maxScale` times its own size. Repeated whenever the node is resized, for
 * example by a new picture.
 */
export function fitInto(node: Node, room: { readonly width: number; readonly height: number }, maxScale = 1) {
  const fit = () => {
    node.scale = Math.min(room.width / node.width, room.height / node.height, maxScale);
  };
  node.on('resized', fit);
  fit();
}

/** Creates a picture that fits into a square. Small pictures are enlarged a little. */
export function fittedPicture(frame: string, size: number, props?: NodeProps): Node {
  const { node } = picture(frame, props);
  fitInto(node, { width: size, height: size }, 1.6);
  return node;
}

/** Returns the scale at which backgrounds cover screens that are wider or higher than the background pictures. */
export const getBackdropScale = () =>
  Math.max(1, screen.width / backdropSize.width, screen.height / backdropSize.height);
