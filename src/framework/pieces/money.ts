import { Component } from '#engine/component';
import type { Label } from '#engine/label';
import { GameUtils } from '../util/GameUtils';
import { inLine, type LineProps } from './inLine';
import { picture } from './picture';
import { text, type Look, type TextProps } from './text';

export type Currency = 'coin' | 'gem-stone';

/** An amount and the label that shows it. */
export class Money extends Component {
  static override readonly className: string = 'Money';
  label!: Label;
  #amount = 0;

  get amount() {
    return this.#amount;
  }
  set amount(amount) {
    this.#amount = amount;
    this.label.string = GameUtils.formatNumberWithRules(amount);
  }
}

export interface MoneyProps extends LineProps {
  look?: Look;
  ink?: TextProps['ink'];
}

/** An amount after its coin or gem, which is a little larger than the digits. */
export function money(
  currency: Currency,
  amount = 0,
  { look = 'amount', ink, ...place }: MoneyProps = {},
): Money {
  const label = text('0', look, { ink, isCounter: true });
  const size = Math.round((label.style.size * 13) / 9);
  const icon = picture(`icon/${currency}`, { width: size, height: size });
  const made = inLine({ gap: 6, ...place }, icon, label).addComponent(Money);
  made.label = label;
  made.amount = amount;
  return made;
}
