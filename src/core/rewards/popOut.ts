import { call, delay, runAction, scaleTo } from '#engine/actions';
import type { Node } from '#engine/node';

/** Makes a part of a reward view pop up after `wait` seconds, when the effect behind it has burst open. */
export function popOut(node: Node, onShown = () => {}, wait = 0.5) {
  node.setScale(0.001);
  runAction(node, delay(wait), scaleTo(0.15, 1), call(onShown));
}
