import { delay, runAction, scaleTo, stopActions } from '#engine/actions';
import { quadOut } from '#engine/easing';
import type { Node } from '#engine/node';

/** Shows that something is another one now. */
export function turn(node: Node, wait = 0) {
  stopActions(node);
  node.scale = 0.95;
  runAction(node, delay(wait), scaleTo(0.14, 1, 1, quadOut));
}
