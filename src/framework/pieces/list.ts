import { well as colors } from '#art/theme';
import { Align } from '#engine/align';
import { Node, type NodeProps } from '#engine/node';
import { List, type ListRow } from '../widgets/List';
import { picture } from './picture';

interface ListProps extends NodeProps {
  /** Of a row, along the list. */
  size: number;
  /** Between rows; around all of them there is the same, or `margin`. */
  gap?: number;
  margin?: number;
  /** How many stand side by side. */
  columns?: number;
  axis?: 'vertical' | 'horizontal';
  /** It stands in a well of its own. */
  hasWell?: boolean;
  /** The colour behind it, into which its ends fade: that of a well unless it is told. Over a painting they don't. */
  fade?: number | null;
}

const colorOf = (text: string) => Number.parseInt(text.slice(1), 16);
const WELL = [colorOf(colors.top), colorOf(colors.bottom)] as const;
/** Rows keep off the ring of the well. */
const RING = 2;

/**
 * A list that scrolls. `makeRow` makes one of its few rows, which then show one entry of `data` after the other. Without
 * a size the list fills what it stands in.
 */
export function list<T>(
  {
    size,
    gap = 12,
    margin = gap,
    columns = 1,
    axis = 'vertical',
    hasWell = false,
    fade,
    ...place
  }: ListProps,
  makeRow: () => ListRow<T>,
): List<T> {
  const node = hasWell ? picture('kit/well', place).node : new Node(place);
  const made: List<T> = node.addComponent(List<T>);
  Object.assign(made, { makeRow, size, gap, margin, columns, axis });
  made.border = hasWell || !place.width ? RING : 0;
  if (fade === undefined) made.setFade(...WELL);
  else if (fade !== null) made.setFade(fade);
  if (!place.width) Object.assign(node.addComponent(Align), { left: 0, right: 0, top: 0, bottom: 0 });
  return made;
}
