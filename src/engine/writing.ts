import { Label } from './label';
import type { Node } from './node';
import { schedule, unschedule } from './schedule';

/** So many texts in a second, if frames come that fast. */
const SPEED = 60;

/** Letters are slow to draw: what has just come writes a few texts in each frame, and none in the first. */
export function writeLittleByLittle(node: Node, inFrame: number) {
  const texts = node.getComponentsBelow(Label).flatMap((label) => label.node.drawn ?? []);
  for (const text of texts) text.renderable = false;
  let isShown = false;
  const write = (dt: number) => {
    if (!isShown) return void (isShown = true);
    const count = Math.min(Math.ceil(SPEED * inFrame * dt), inFrame);
    for (const text of texts.splice(0, count)) if (!text.destroyed) text.renderable = true;
    if (!texts.length || node.isDestroyed) unschedule(node, write);
  };
  if (texts.length) schedule(node, write);
}
