import { frame as measures } from '#art/theme';
import type { ClickHandler } from '#engine/button';
import { Node, type Child } from '#engine/node';
import type { Label } from '#engine/label';
import { closeButton, type TextButton } from './buttons';
import { picture } from './picture';

const SIDE = 16;
const FOOT = 92;
const GAP = 16;

export interface WindowParts {
  width: number;
  height: number;
  title?: Label;
  /** Stands in the sunk well in the middle; its origin is the well's centre. */
  content?: Child[];
  /** One button is centred, two share the width: the one that goes on comes last. */
  buttons?: TextButton[];
  onClose?: ClickHandler;
}

/** The frame of every popup, with its title, well and buttons in their places. */
export function popupWindow({ width, height, title, content, buttons = [], onClose }: WindowParts): Node {
  const foot = buttons.length ? FOOT : SIDE;
  const wellHeight = height - measures.header - foot;
  const top = height / 2;
  const well = picture(
    'kit/well',
    { width: width - 2 * SIDE, height: wellHeight, y: top - measures.header - wellHeight / 2 },
    ...(content ?? []),
  );
  const panel = picture('kit/window', { width, height }, title, well);
  if (title) title.node.y = top - measures.header / 2 - 2;
  layOut(buttons, width - 2 * SIDE, foot / 2 - top + 4);
  panel.node.add(...buttons);
  if (onClose) panel.node.add(closeButton({ x: width / 2 - 11, y: top - 11 }, onClose));
  return panel.node;
}

function layOut(buttons: TextButton[], room: number, y: number) {
  const inner = room - 2 * SIDE - (buttons.length - 1) * GAP;
  const width = buttons.length === 1 ? 240 : inner / buttons.length;
  buttons.forEach(({ node }, index) => {
    node.width = width;
    node.setPosition((index - (buttons.length - 1) / 2) * (width + GAP), y);
  });
}
