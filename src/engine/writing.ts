import { Label } from './label';
import type { Node } from './node';
import { schedule, unschedule } from './schedule';

/** So many texts in a second, if frames come that fast. */
const SPEED = 60;

const isSeen = ({ node, string }: Label) => node.isLive && string !== '';

/**
 * Letters are slow to draw: what has just come writes a few texts in each frame, and none in the first. Those that can
 * be seen come first.
 */
export function writeLittleByLittle(node: Node, inFrame: number) {
  const labels = node.getComponentsBelow(Label);
  const show = (isWritten: boolean, { node: { drawn } }: Label) => {
    if (drawn) drawn.renderable = isWritten;
  };
  for (const label of labels) show(false, label);
  let isShown = false;
  const write = (dt: number) => {
    if (!isShown) return void (isShown = true);
    const count = Math.min(Math.ceil(SPEED * inFrame * dt), inFrame);
    labels.sort((a, b) => Number(isSeen(b)) - Number(isSeen(a)));
    for (const label of labels.splice(0, count)) show(true, label);
    if (!labels.length || node.isDestroyed) unschedule(node, write);
  };
  if (labels.length) schedule(node, write);
}
