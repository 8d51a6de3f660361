import { call, delay, runAction, scaleTo } from '#engine/actions';
import type { Node } from '#engine/node';

/** Makes part of a reward view pop up after `waitSeconds`, when the effect behind it has burst open. */
export function growAfterDelay(node: Node, onShown = () => {}, waitSeconds = 0.5) {
  node.setScale(0.001);
  runAction(node, delay(waitSeconds), scaleTo(0.15, 1), call(onShown));
}
