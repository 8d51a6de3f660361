import { Node, type Child, type NodeProps } from '#engine/node';

export interface LayoutProps extends NodeProps {
  gap?: number;
  align?: 'left' | 'center' | 'right';
}

const ANCHORS = { left: 0, center: 0.5, right: 1 };

const getScaledWidth = (node: Node) => node.width * node.scaleX;
const getScaledHeight = (node: Node) => node.height * node.scaleY;

/** Creates a node and arranges its visible children. Repeats this whenever a child is resized, shown or hidden. */
function createLayout(
  nodeProps: NodeProps,
  children: Child[],
  arrange: (node: Node, visibleNodes: Node[]) => void,
): Node {
  const node = new Node(nodeProps, ...children);
  const childNodes = [...node.children];
  const arrangeVisibleNodes = () =>
    arrange(
      node,
      childNodes.filter((part) => part.active && part.width > 0),
    );
  for (const part of childNodes) part.on('resized', arrangeVisibleNodes).on('toggled', arrangeVisibleNodes);
  arrangeVisibleNodes();
  return node;
}

/** Returns the total length of a row or column, including the gaps between its nodes. */
function getTotalLength(sizes: number[], gap: number) {
  const sizeSum = sizes.reduce((sum, size) => sum + size, 0);
  const gapSum = (sizes.length - 1) * gap;
  return Math.max(0, sizeSum + gapSum);
}

/** Places nodes side by side. Hidden nodes and nodes without a width take no space. */
export const layoutRow = (
  { gap = 8, align = 'center', ...nodeProps }: LayoutProps,
  ...children: Child[]
): Node =>
  createLayout({ anchorX: ANCHORS[align], ...nodeProps }, children, (row, visibleNodes) => {
    row.setSize(
      getTotalLength(visibleNodes.map(getScaledWidth), gap),
      Math.max(0, ...visibleNodes.map(getScaledHeight)),
    );
    let x = row.left;
    for (const part of visibleNodes) {
      part.x = x - part.left * part.scaleX;
      x += getScaledWidth(part) + gap;
    }
  });

/** Stacks nodes vertically. `align` lines up their left edges, centres or right edges. */
export const layoutColumn = (
  { gap = 0, align = 'center', ...nodeProps }: LayoutProps,
  ...children: Child[]
): Node =>
  createLayout({ anchorX: ANCHORS[align], ...nodeProps }, children, (column, visibleNodes) => {
    column.setSize(
      Math.max(0, ...visibleNodes.map(getScaledWidth)),
      getTotalLength(visibleNodes.map(getScaledHeight), gap),
    );
    let y = column.bottom + column.height;
    for (const part of visibleNodes) {
      part.x = -(part.left + part.width * ANCHORS[align]) * part.scaleX;
      y -= getScaledHeight(part);
      part.y = y - part.bottom * part.scaleY;
      y -= gap;
    }
  });
