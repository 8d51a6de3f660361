import type { ClickHandler } from '#engine/button';
import { Label } from '#engine/label';
import type { Child, NodeProps } from '#engine/node';
import type { Picture } from '#engine/picture';
import { pictureButton } from './buttons';
import { layoutColumn, layoutRow } from './layoutRow';

const SIDE_PADDING = 14;
const GAP = 14;

export interface RowProps extends NodeProps {
  /** Shown at the left end, such as a portrait. */
  start?: Child;
  /** Shown below each other, to the right of `start`. Texts that are too long get smaller or narrower. */
  lines?: Child[];
  /** Shown at the right end, such as buttons. */
  end?: Child[];
}

/** Creates a row with its background. The list sets the size of the row. `onClick` makes the whole row a button. */
export function listRow(
  { start, lines = [], end = [], ...nodeProps }: RowProps,
  onClick?: ClickHandler,
): Picture {
  const face = pictureButton('kit/row', nodeProps, onClick);
  const { node } = face;
  const startGroup = layoutRow({ align: 'left' }, start);
  const lineGroup = layoutColumn({ align: 'left' }, ...lines);
  const endGroup = layoutRow({ align: 'right', gap: 12 }, ...end);
  node.add(startGroup, lineGroup, endGroup);

  const texts = lines.filter((line) => line instanceof Label);
  for (const line of texts) {
    line.lines = 2;
    line.node.anchorX = 0;
    line.style = { ...line.style, align: 'left' };
  }
  const arrange = () => {
    startGroup.x = SIDE_PADDING - node.width / 2;
    lineGroup.x = startGroup.x + (startGroup.width && startGroup.width + GAP);
    endGroup.x = node.width / 2 - SIDE_PADDING;
    const room = endGroup.x - (endGroup.width && endGroup.width + GAP) - lineGroup.x;
    for (const line of texts) line.room = Math.max(1, room);
  };
  for (const part of [node, startGroup, endGroup, ...texts.map((line) => line.node)])
    part.on('resized', arrange);
  arrange();
  return face;
}
