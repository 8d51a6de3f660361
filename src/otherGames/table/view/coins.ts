import type { Node, Place } from '#engine/node';
import { money } from '#framework/pieces/money';
import { fly } from './flights';

/** An amount flies over the table. */
export function flyCoins(layer: Node, amount: number, from: Place, to: Place, onArrive?: () => void) {
  fly(layer, money('coin', amount, { look: 'heading' }).node, { from, to, onArrive });
}
