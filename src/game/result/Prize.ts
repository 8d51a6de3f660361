import { fonts, textColors } from '#art/theme';
import { performWithDelay } from '#engine/actions';
import { Component } from '#engine/component';
import { make } from '#engine/node';
import type { Picture } from '#engine/picture';
import { picture } from '#framework/pieces/picture';
import { GameUtils } from '#framework/util/GameUtils';
import { ScrollUpLabel } from '#framework/widgets/labels';

const COIN_WIDTH = 58;
const GAP = 14;

/** Shows the coins or tokens won in a game. */
export class Prize extends Component {
  static override readonly className: string = 'Prize';

  coin!: Picture;
  amountLabel!: ScrollUpLabel;

  /**
   * Counts up to the prize while the player's avatar appears. The layout has room for the full amount from the start.
   */
  showAmount(coins: number) {
    const { amountLabel } = this;
    amountLabel.string = `+${GameUtils.formatNumberWithRules(coins)}`;
    // Centre the coin and the amount together.
    const leftEdge = -(COIN_WIDTH + GAP + amountLabel.node.width) / 2;
    this.coin.node.x = leftEdge + COIN_WIDTH / 2;
    amountLabel.node.x = leftEdge + COIN_WIDTH + GAP;
    amountLabel.format = '+{0}';
    amountLabel.rollTime = 0.6;
    amountLabel.initNumber(0);
    performWithDelay(amountLabel.node, 0.5, () => (amountLabel.endNumber = coins));
  }
}

export function prizePlate(): Prize {
  const amountLabel = make(ScrollUpLabel, { anchorX: 0 });
  amountLabel.style = { font: fonts.display, weight: '600', size: 46, color: textColors.amount };
  const coin = picture('icon/coin', { width: COIN_WIDTH, height: COIN_WIDTH });
  const { node } = picture('kit/prize', { y: -95, width: 360, height: 78 }, coin, amountLabel);
  const view = node.addComponent(Prize);
  view.coin = coin;
  view.amountLabel = amountLabel;
  return view;
}
