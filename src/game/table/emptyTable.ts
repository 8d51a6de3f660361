import { Node, type NodeProps } from '#engine/node';
import { screen } from '#engine/screen';
import { backdropScale, picture } from '#framework/pieces/picture';

const HEIGHT = 710;

/** The table in its room, with nothing on it. Its lower end lies outside the screen, also on the tallest. */
export function emptyTable(props?: NodeProps): Node {
  const top = 142 + screen.height / 4;
  const height = Math.max(HEIGHT, top + screen.height / 2);
  const table = picture('Backgrounds/table', { y: top - height / 2, height });
  return new Node(props, picture('Backgrounds/room', { scale: backdropScale() }), table);
}
