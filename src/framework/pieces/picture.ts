import { backdropSize } from '#art/theme';
import { make, type Child, type Node, type NodeProps } from '#engine/node';
import { Picture } from '#engine/picture';
import { screen } from '#engine/screen';

/** Creates a picture from its name in an atlas. Stretchable pictures can have any size without distorted borders. */
export function picture(pictureName: string, props?: NodeProps, ...children: Child[]): Picture {
  const newPicture = make(Picture, props, ...children);
  newPicture.frame = pictureName;
  return newPicture;
}

/**
 * Scales a node to fit an area, up to `maxScale` times its own size. The scale is updated whenever the node is resized,
 * for example by a new picture.
 */
export function fitInto(node: Node, area: { readonly width: number; readonly height: number }, maxScale = 1) {
  const updateScale = () => {
    node.scale = Math.min(area.width / node.width, area.height / node.height, maxScale);
  };
  node.on('resized', updateScale);
  updateScale();
}

/** Creates a picture that fits into a square. Small pictures are enlarged, but only a little. */
export function fittedPicture(pictureName: string, size: number, props?: NodeProps): Node {
  const { node } = picture(pictureName, props);
  fitInto(node, { width: size, height: size }, 1.6);
  return node;
}

/**
 * Returns the scale at which backgrounds cover the whole screen, even if the screen is larger than the background
 * pictures.
 */
export const getBackdropScale = () =>
  Math.max(1, screen.width / backdropSize.width, screen.height / backdropSize.height);
