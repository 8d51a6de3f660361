import { call, delay, runAction, scaleTo } from '#engine/actions';
import type { Node } from '#engine/node';

/** Parts of a window that shows a reward jump out of it, once what lies behind them has burst open. */
export function popOut(node: Node, onShown = () => {}, wait = 0.5) {
  node.setScale(0.001);
  runAction(node, delay(wait), scaleTo(0.15, 1), call(onShown));
}
