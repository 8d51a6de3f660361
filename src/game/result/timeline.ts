import { type Action, delay, sequence } from '#engine/actions';
import type { Node } from '#engine/node';

/** Lets an action of one node move others: a whole scene becomes one action, which can be played on at once. */
export const on =
  (node: Node, ...steps: Action[]): Action =>
  (_, run) =>
    sequence(...steps)(node, run);

/** What a node does so many seconds after the scene has begun. */
export const at = (seconds: number, node: Node, ...steps: Action[]) => on(node, delay(seconds), ...steps);
