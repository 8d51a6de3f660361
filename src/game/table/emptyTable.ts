import { Node, type NodeProps } from '#engine/node';
import { screen } from '#engine/screen';
import { picture } from '#framework/pieces/picture';

/** The table in its room, with nothing on it. Of a taller screen it shows more at both ends. */
export const emptyTable = (props?: NodeProps) =>
  new Node(
    props,
    picture('Backgrounds/room'),
    picture('Backgrounds/table', { y: (screen.height - 852) / 4 }),
  );
