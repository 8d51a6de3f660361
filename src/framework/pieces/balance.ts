import type { ClickHandler } from '#engine/button';
import type { NodeProps } from '#engine/node';
import { pictureButton } from './buttons';
import { Money, type Currency } from './money';
import { picture } from './picture';
import { text } from './text';

const HEIGHT = 38;
const ICON_SIZE = 48;
const PLUS_SIZE = 30;

/** Shows how much of a currency the player has. `onClick` adds a plus sign and is called when the balance is tapped. */
export function balance(currency: Currency, props: NodeProps = {}, onClick?: ClickHandler): Money {
  const width = props.width ?? (currency === 'gem-stone' ? 150 : 180);
  const left = -width / 2;
  const rightPadding = onClick ? PLUS_SIZE + 4 : 14;
  const textOffset = ICON_SIZE - 2;
  const icon = picture(`icon/${currency}`, { x: left + 17, width: ICON_SIZE, height: ICON_SIZE }).node;
  const maxWidth = width - textOffset - rightPadding;
  const label = text('0', 'name', { x: left + textOffset, align: 'left', maxWidth, isCounter: true });
  const pill = pictureButton('kit/pill', { ...props, width, height: HEIGHT }, onClick);
  pill.node.add(icon, label);
  if (onClick) {
    const plus = picture('glyph/plus', { width: 30, height: 30 });
    pill.node.add(picture('kit/square-quiet', { x: -left - 4 - PLUS_SIZE / 2, scale: PLUS_SIZE / 46 }, plus));
  }
  const money = pill.node.addComponent(Money);
  money.label = label;
  money.icon = icon;
  return money;
}
