import { type Action, delay, sequence } from '#engine/actions';
import type { Node } from '#engine/node';

/**
 * Creates an action that runs these steps on `node`, whichever node the action itself runs on. This way, a single
 * action can animate many nodes, and a tap can skip ahead in it.
 */
export const runOn =
  (node: Node, ...steps: Action[]): Action =>
  (_, run) =>
    sequence(...steps)(node, run);

/** Creates an action that runs these steps on `node` this many seconds after the animation has begun. */
export const runAt = (seconds: number, node: Node, ...steps: Action[]) =>
  runOn(node, delay(seconds), ...steps);
