import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { picture } from './picture';
import { text, type TextProps } from './text';

const ICON_SIZE = 132;
const GAP = 22;

/**
 * Creates the notice that replaces an empty list: a picture with text below it. `y` is the centre of the whole notice.
 */
export function emptyListNotice(icon: string, labelText: string, { y = 0, ...props }: TextProps = {}): Label {
  const label = text(labelText, 'hint', { wrapWidth: 440, y: y - (ICON_SIZE + GAP) / 2, ...props });
  const { node } = label;
  const iconParts: Node[] = [
    picture('effect/glow', { width: 3 * ICON_SIZE, height: 2.4 * ICON_SIZE, color: 0xb084ff, opacity: 130 })
      .node,
    picture('effect/sparkle', { width: 26, height: 26 }).node,
    picture(icon, { width: ICON_SIZE, height: ICON_SIZE }).node,
  ];
  node.add(...iconParts);
  const placeIcon = () => {
    const iconY = node.bottom + node.height + GAP + ICON_SIZE / 2;
    for (const part of iconParts) part.y = iconY;
    iconParts[1]!.setPosition(0.56 * ICON_SIZE, iconY + 0.42 * ICON_SIZE);
  };
  node.on('resized', placeIcon);
  placeIcon();
  return label;
}
