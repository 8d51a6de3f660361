import { windowWell as colors } from '#art/theme';
import { Align } from '#engine/align';
import { Node, type NodeProps } from '#engine/node';
import { List, type ListRow } from '../widgets/List';
import { picture } from './picture';

interface ListProps extends NodeProps {
  /** Height of a row, or its width in a horizontal list. */
  size: number;
  /** Space between rows, and around the whole list unless `margin` is given. */
  gap?: number;
  margin?: number;
  /** Number of entries side by side, across the scroll direction. */
  columns?: number;
  axis?: 'vertical' | 'horizontal';
  /** Adds a recessed background to the list. */
  hasWell?: boolean;
  /**
   * Background colour that the ends of the list fade into. Defaults to the colours of a recessed panel. Use null to
   * turn off fading, for lists on a painted background.
   */
  fadeColor?: number | null;
}

const parseColor = (hexColor: string) => Number.parseInt(hexColor.slice(1), 16);
const WELL_COLORS = [parseColor(colors.top), parseColor(colors.bottom)] as const;
/** Width of a recessed panel's border, which rows must not cover. */
const WELL_BORDER = 2;

/**
 * Creates a scrolling list. `makeRow` is called for only a few rows, which are reused for all entries of `data`.
 * Without a width, the list fills its parent.
 */
export function list<T>(
  {
    size,
    gap = 12,
    margin = gap,
    columns = 1,
    axis = 'vertical',
    hasWell = false,
    fadeColor,
    ...nodeProps
  }: ListProps,
  makeRow: () => ListRow<T>,
): List<T> {
  const node = hasWell ? picture('kit/well', nodeProps).node : new Node(nodeProps);
  const fillsParent = !nodeProps.width;
  const newList: List<T> = node.addComponent(List<T>);
  newList.makeRow = makeRow;
  newList.size = size;
  newList.gap = gap;
  newList.margin = margin;
  newList.columns = columns;
  newList.axis = axis;
  newList.border = hasWell || fillsParent ? WELL_BORDER : 0;
  if (fadeColor === undefined) newList.setFadeColors(...WELL_COLORS);
  else if (fadeColor !== null) newList.setFadeColors(fadeColor);
  if (fillsParent) {
    const align = node.addComponent(Align);
    align.left = 0;
    align.right = 0;
    align.top = 0;
    align.bottom = 0;
  }
  return newList;
}
