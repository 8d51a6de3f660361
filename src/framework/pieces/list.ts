import { windowWell as colors } from '#art/theme';
import { Align } from '#engine/align';
import { Node, type NodeProps } from '#engine/node';
import { List, type ListRow } from '../widgets/List';
import { picture } from './picture';

interface ListProps extends NodeProps {
  /** Height of a row, or its width in a horizontal list. */
  size: number;
  /** Space between rows. Also the space around all rows, unless `margin` is given. */
  gap?: number;
  margin?: number;
  /** Number of entries next to each other, across the scroll direction. */
  columns?: number;
  axis?: 'vertical' | 'horizontal';
  /** Adds a recessed background to the list. */
  hasWell?: boolean;
  /**
   * Background colour into which the ends of the list fade. Default: the colours of a recessed panel. null turns fading
   * off, for lists on a painted background.
   */
  fade?: number | null;
}

const parseColor = (text: string) => Number.parseInt(text.slice(1), 16);
const WELL_COLORS = [parseColor(colors.top), parseColor(colors.bottom)] as const;
/** Width of a recessed panel's border, which rows must not cover. */
const WELL_BORDER = 2;

/**
 * Creates a scrolling list. `makeRow` creates a row; a few rows are reused for all entries of `data`. Without a width
 * in its properties, the list fills its parent.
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
    ...nodeProps
  }: ListProps,
  makeRow: () => ListRow<T>,
): List<T> {
  const node = hasWell ? picture('kit/well', nodeProps).node : new Node(nodeProps);
  const made: List<T> = node.addComponent(List<T>);
  Object.assign(made, { makeRow, size, gap, margin, columns, axis });
  made.border = hasWell || !nodeProps.width ? WELL_BORDER : 0;
  if (fade === undefined) made.setFade(...WELL_COLORS);
  else if (fade !== null) made.setFade(fade);
  if (!nodeProps.width) Object.assign(node.addComponent(Align), { left: 0, right: 0, top: 0, bottom: 0 });
  return made;
}
