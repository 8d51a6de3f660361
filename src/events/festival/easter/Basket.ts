import { delay, fadeOut, hide, runAction, scaleTo, stopActions } from '#engine/actions';
import { Component } from '#engine/component';
import { backOut } from '#engine/easing';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Skeleton } from '#engine/skeleton/skeleton';

/** One of the three baskets that the player fills with eggs in the Easter event. */
export class Basket extends Component {
  static override readonly className: string = 'Basket';

  /** Number of the basket, counted from 1 and used in the names of its animations. */
  number = 1;
  spine!: Skeleton;
  /** The hole below the basket, which disappears once the basket has been claimed. */
  hole!: Node;
  counter!: Node;
  countLabel!: Label;
  /** A bow and a rosette on a claimed basket. */
  decoration: readonly Node[] = [];

  show({ isClaimed, eggs, need }: { isClaimed: boolean; eggs: number; need: number }) {
    for (const node of [this.hole, ...this.decoration]) stopActions(node);
    this.counter.active = !isClaimed;
    this.countLabel.string = `${eggs}/${need}`;
    this.#play(isClaimed || eggs > 0 ? 'daiji2' : 'daiji', true);
    this.hole.active = !isClaimed;
    this.hole.opacity = 255;
    for (const part of this.decoration) {
      part.active = isClaimed;
      part.scale = 1;
    }
  }

  /** Plays the animation of eggs dropping into the basket, for the first eggs or for more of them. */
  dropEggs(kind: 'first' | 'more') {
    this.#play(kind === 'first' ? 'baozha' : 'baozha2');
    this.spine.queue(`lanzi${this.number}_daiji2`, true);
  }

  /** Decorates the basket to show that it has been claimed. */
  showAsClaimed() {
    this.counter.active = false;
    for (const part of this.decoration) {
      part.active = true;
      part.scale = 0.01;
      runAction(part, scaleTo(0.4, 1, 1, backOut));
    }
    runAction(this.hole, delay(2), fadeOut(0.3), hide());
  }

  /** Plays this basket's version of an animation. */
  #play(animation: string, isLoop = false) {
    this.spine.play(`lanzi${this.number}_${animation}`, isLoop);
  }
}
