import { Node, type NodeProps } from '#engine/node';
import { text } from '#framework/pieces/text';
import { textField } from '#framework/pieces/textField';
import type { Tip } from '#framework/pieces/tip';
import { StakeField } from '#lobby/modes/StakeField';

/** More than anybody has. */
const DIGITS = 12;

/** The range stands at the right end of the line above the field. */
export function stakeField(tip: Tip, { width, ...place }: NodeProps & { width: number }): StakeField {
  const field = textField({ y: -16, width, placeholder: 'Enter bet here...', maxLength: DIGITS });
  const range = text('', 'name', { x: width / 2 - 4, y: 26, align: 'right', ink: 'amount' });
  const made = new Node(
    place,
    text('Bet Range', 'label', { x: 4 - width / 2, y: 26, align: 'left' }),
    range,
    field,
  ).addComponent(StakeField);
  field.isNumber = true;
  field.onChange = (text) => made.onBetEditBoxDidChanged(text);
  return Object.assign(made, { field, rangeLabel: range, tip });
}
