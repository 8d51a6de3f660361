import { fonts, text as ink } from '#art/theme';
import { performWithDelay } from '#engine/actions';
import { Component } from '#engine/component';
import { make } from '#engine/node';
import type { Picture } from '#engine/picture';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { GameUtils } from '#framework/util/GameUtils';
import { ScrollUpLabel } from '#framework/widgets/labels';

const COIN_WIDTH = 58;
const GAP = 14;

const LOOKS = {
  win: { plate: 'kit/prize', ink: 'amount' },
  lose: { plate: 'kit/prize-lost', ink: 'plain' },
} as const;

/** The coins that a game has brought or cost. */
export class Prize extends Component {
  static override readonly className: string = 'Prize';

  coin!: Picture;
  amountLabel!: ScrollUpLabel;

  #write(amount: string) {
    this.amountLabel.string = amount;
    // Coin and amount stand in the middle together.
    const left = -(COIN_WIDTH + GAP + this.amountLabel.node.width) / 2;
    this.coin.node.x = left + COIN_WIDTH / 2;
    this.amountLabel.node.x = left + COIN_WIDTH + GAP;
  }

  /** It rolls in with the portrait, on the place that the whole amount takes. */
  showWon(coins: number) {
    const { amountLabel } = this;
    this.#write(`+${GameUtils.formatNumberWithRules(coins)}`);
    Object.assign(amountLabel, { format: '+{0}', rollTime: 0.6 });
    amountLabel.initNumber(0);
    performWithDelay(amountLabel.node, 0.5, () => (amountLabel.endNumber = coins));
  }

  showLost(coins: number) {
    this.#write(`−${GameUtils.formatNumberWithRules(coins)}`);
  }

  /** Where the game has cost nothing by itself. */
  showBalance(coins: number) {
    this.#write(GameUtils.formatNumberWithRules(coins));
    const { node } = this.amountLabel;
    node.y = 9;
    node.add(text('Your balance', 'second', { x: node.width / 2, y: -30 }));
  }
}

export function prize(kind: 'win' | 'lose'): Prize {
  const { plate, ink: color } = LOOKS[kind];
  const amountLabel = make(ScrollUpLabel, { anchorX: 0 });
  amountLabel.style = { font: fonts.display, weight: '600', size: 46, color: ink[color] };
  const coin = picture('icon/coin', { width: COIN_WIDTH, height: COIN_WIDTH });
  const { node } = picture(plate, { y: -95, width: 360, height: 78 }, coin, amountLabel);
  return Object.assign(node.addComponent(Prize), { coin, amountLabel });
}
