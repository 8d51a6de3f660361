import { Component } from '#engine/component';
import type { Label } from '#engine/label';
import { Node, type NodeProps } from '#engine/node';
import { layoutColumn, layoutRow } from '#framework/pieces/layoutRow';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import type { GameDescription } from './describeGame';

const COLUMN_WIDTH = 200;
const VALUE_KEYS = ['mode', 'score', 'bet', 'win'] as const;

interface LabelledValue {
  readonly node: Node;
  readonly nameLabel: Label;
  readonly valueLabel: Label;
  readonly coin: Node;
}

/** Shows the variant, target score, stake and prize of a game. */
export class TermsPanel extends Component {
  static override readonly className: string = 'TermsPanel';
  labelledValues!: readonly LabelledValue[];

  /** Hides values that are not known yet, but keeps the last known variant. */
  show(terms: GameDescription, isByPoint: boolean) {
    VALUE_KEYS.forEach((key, index) => {
      const { name, value } = terms[key];
      const labelledValue = this.labelledValues[index]!;
      labelledValue.nameLabel.string = name;
      const isUnknownVariant = key === 'mode' && !value;
      if (!isUnknownVariant) labelledValue.valueLabel.string = value;
      const isInCoins = key === 'bet' || key === 'win' || (key === 'score' && isByPoint);
      labelledValue.coin.active = isInCoins;
      labelledValue.node.active = labelledValue.valueLabel.string !== '';
    });
  }
}

function labelledValue(): LabelledValue {
  const nameLabel = text('', 'label', { textColor: 'onFelt' });
  const valueLabel = text('', 'hint', { maxWidth: COLUMN_WIDTH - 46 });
  valueLabel.style = { ...valueLabel.style, size: 26 };
  const coin = picture('icon/coin', { width: 30, height: 30 }).node;
  const column = layoutColumn({ gap: 4 }, nameLabel, layoutRow({ gap: 6 }, coin, valueLabel));
  return { node: new Node({ width: COLUMN_WIDTH, height: 64 }, column), nameLabel, valueLabel, coin };
}

export function termsPanel(props: NodeProps): TermsPanel {
  const labelledValues = VALUE_KEYS.map(labelledValue);
  const row = layoutRow({ gap: 0 }, ...labelledValues.map(({ node }) => node));
  const plate = picture(
    'kit/plate',
    { ...props, width: COLUMN_WIDTH * VALUE_KEYS.length + 16, height: 86 },
    row,
  );
  const panel = plate.node.addComponent(TermsPanel);
  panel.labelledValues = labelledValues;
  return panel;
}
