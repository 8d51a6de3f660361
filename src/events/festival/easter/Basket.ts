import { delay, fadeOut, hide, runAction, scaleTo, stopActions } from '#engine/actions';
import { Component } from '#engine/component';
import { backOut } from '#engine/easing';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Skeleton } from '#engine/skeleton/skeleton';

/** One of the three baskets that the player fills with eggs in the Easter event. */
export class Basket extends Component {
  static override readonly className: string = 'Basket';

  /** Number of the basket, counted from 1. It is part of the names of its animations. */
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
    Object.assign(this.hole, { active: !isClaimed, opacity: 255 });
    for (const part of this.decoration) Object.assign(part, { active: isClaimed, scale: 1 });
  }

  /** Plays the animation of new eggs that fall into the basket. */
  dropEggs(kind: 'first' | 'more') {
    this.#play(kind === 'first' ? 'baozha' : 'baozha2');
    this.spine.queue(`lanzi${this.number}_daiji2`, true);
  }

  /** Adds the decoration of a claimed basket. */
  showAsClaimed() {
    this.counter.active = false;
    for (const part of this.decoration) {
      Object.assign(part, { active: true, scale: 0.01 });
      runAction(part, scaleTo(0.4, 1, 1, backOut));
    }
    runAction(this.hole, delay(2), fadeOut(0.3), hide());
  }

  #play(motion: string, isLoop = false) {
    this.spine.play(`lanzi${this.number}_${motion}`, isLoop);
  }
}
