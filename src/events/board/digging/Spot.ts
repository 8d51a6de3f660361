import type { Button } from '#engine/button';
import { Component } from '#engine/component';
import type { Skeleton } from '#engine/skeleton/skeleton';

/** Animations of the objects in the sand, in the order of the server's numbers. An object does not reveal the prize. */
const OBJECT_ANIMATIONS = ['xz', 'juanzhou', 'zhinan', 'qiandai', 'rensheng', 'mogu', 'baoshi'];
/** Seconds by which an animation is advanced to show its last frame. Longer than any of the animations. */
const ANIMATION_END = 10;

/** A spot at a dig site, where an object sticks out of the sand. */
export class Spot extends Component {
  static override readonly className: string = 'Spot';

  /** Number of the spot at its site, counted from 1. */
  number = 0;
  button!: Button;
  treasure!: Skeleton;
  #animation = '';

  show(look: number | null) {
    this.#animation = OBJECT_ANIMATIONS[(look ?? 0) - 1] ?? OBJECT_ANIMATIONS[0]!;
    this.node.active = true;
    this.treasure.play(this.#animation);
    this.treasure.advance(ANIMATION_END);
  }

  /** Moves the object, so that the player notices it. */
  moveTreasure() {
    this.treasure.play(this.#animation);
    this.treasure.queue(this.#animation);
  }
}
