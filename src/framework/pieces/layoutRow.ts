import { Node, type Child, type NodeProps } from '#engine/node';

export interface LayoutProps extends NodeProps {
  gap?: number;
  align?: 'left' | 'center' | 'right';
}

const ANCHORS = { left: 0, center: 0.5, right: 1 };

const getScaledWidth = (node: Node) => node.width * node.scaleX;
const getScaledHeight = (node: Node) => node.height * node.scaleY;

/** Calls `arrange` with the visible children, and again whenever one of them is resized, shown or hidden. */
function createLayout(
  nodeProps: NodeProps,
  children: Child[],
  arrange: (node: Node, shown: Node[]) => void,
): Node {
  const node = new Node(nodeProps, ...children);
  const parts = [...node.children];
  const arrangeShown = () =>
    arrange(
      node,
      parts.filter((part) => part.active && part.width > 0),
    );
  for (const part of parts) part.on('resized', arrangeShown).on('toggled', arrangeShown);
  arrangeShown();
  return node;
}

const getTotalLength = (sizes: number[], gap: number) =>
  Math.max(
    0,
    sizes.reduce((total, size) => total + size + gap, -gap),
  );

/** Places nodes side by side. Hidden nodes and nodes without a width take no space. */
export const layoutRow = (
  { gap = 8, align = 'center', ...nodeProps }: LayoutProps,
  ...children: Child[]
): Node =>
  createLayout({ anchorX: ANCHORS[align], ...nodeProps }, children, (line, shown) => {
    line.setSize(getTotalLength(shown.map(getScaledWidth), gap), Math.max(0, ...shown.map(getScaledHeight)));
    let x = line.left;
    for (const part of shown) {
      part.x = x - part.left * part.scaleX;
      x += getScaledWidth(part) + gap;
    }
  });

/** Places nodes below each other. `align` lines up their left edges, centres or right edges. */
export const layoutColumn = (
  { gap = 0, align = 'center', ...nodeProps }: LayoutProps,
  ...children: Child[]
): Node =>
  createLayout({ anchorX: ANCHORS[align], ...nodeProps }, children, (column, shown) => {
    column.setSize(
      Math.max(0, ...shown.map(getScaledWidth)),
      getTotalLength(shown.map(getScaledHeight), gap),
    );
    let y = column.bottom + column.height;
    for (const part of shown) {
      part.x = -(part.left + part.width * ANCHORS[align]) * part.scaleX;
      y -= getScaledHeight(part);
      part.y = y - part.bottom * part.scaleY;
      y -= gap;
    }
  });
