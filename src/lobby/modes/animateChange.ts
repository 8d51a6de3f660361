import { delay, runAction, scaleTo, stopActions } from '#engine/actions';
import { quadOut } from '#engine/easing';
import type { Node } from '#engine/node';

/** Makes a card shrink and grow briefly to show that its content has changed. */
export function animateChange(node: Node, delaySeconds = 0) {
  stopActions(node);
  node.scale = 0.95;
  runAction(node, delay(delaySeconds), scaleTo(0.14, 1, 1, quadOut));
}
