import { Node, type Child, type NodeProps } from '#engine/node';

export interface LineProps extends NodeProps {
  gap?: number;
  align?: 'left' | 'center' | 'right';
}

const ANCHORS = { left: 0, center: 0.5, right: 1 };

const wide = (node: Node) => node.width * node.scaleX;
const high = (node: Node) => node.height * node.scaleY;

/** Calls `arrange` with the visible children, and again whenever one of them is resized, shown or hidden. */
function together(place: NodeProps, children: Child[], arrange: (node: Node, shown: Node[]) => void): Node {
  const node = new Node(place, ...children);
  const parts = [...node.children];
  const again = () =>
    arrange(
      node,
      parts.filter((part) => part.active && part.width > 0),
    );
  for (const part of parts) part.on('resized', again).on('toggled', again);
  again();
  return node;
}

const sum = (sizes: number[], gap: number) =>
  Math.max(
    0,
    sizes.reduce((total, size) => total + size + gap, -gap),
  );

/** Places nodes side by side. Hidden nodes and nodes without a width take no space. */
export const layoutRow = ({ gap = 8, align = 'center', ...place }: LineProps, ...children: Child[]): Node =>
  together({ anchorX: ANCHORS[align], ...place }, children, (line, shown) => {
    line.setSize(sum(shown.map(wide), gap), Math.max(0, ...shown.map(high)));
    let x = line.left;
    for (const part of shown) {
      part.x = x - part.left * part.scaleX;
      x += wide(part) + gap;
    }
  });

/** Places nodes below each other. `align` lines up their left edges, centres or right edges. */
export const layoutColumn = (
  { gap = 0, align = 'center', ...place }: LineProps,
  ...children: Child[]
): Node =>
  together({ anchorX: ANCHORS[align], ...place }, children, (column, shown) => {
    column.setSize(Math.max(0, ...shown.map(wide)), sum(shown.map(high), gap));
    let y = column.bottom + column.height;
    for (const part of shown) {
      part.x = -(part.left + part.width * ANCHORS[align]) * part.scaleX;
      y -= high(part);
      part.y = y - part.bottom * part.scaleY;
      y -= gap;
    }
  });
