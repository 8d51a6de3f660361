import { Node, type Child } from '#engine/node';
import { picture } from '#framework/pieces/picture';

/**
 * Creates the panel at the end of the tutorial. It is low on the screen, so the celebration behind it stays visible.
 */
export const guideEnd = (textLabel: Node, ...buttons: Child[]) =>
  new Node(
    { y: -190 },
    picture('kit/panel', { width: 700, height: 190 }),
    picture('guide/robot', { x: -262, y: 26 }),
    textLabel,
    ...buttons,
  );
