import { delay, fadeOut, hide, runAction, scaleTo, stopActions } from '#engine/actions';
import { Component } from '#engine/component';
import { backOut } from '#engine/easing';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Skeleton } from '#engine/skeleton/skeleton';

/** One of the three on the rabbit's way. */
export class Basket extends Component {
  static override readonly className: string = 'Basket';

  /** From 1; its animations carry it. */
  number = 1;
  spine!: Skeleton;
  /** In the ground below, until the basket has been claimed. */
  hole!: Node;
  counter!: Node;
  countLabel!: Label;
  /** Bow and rosette. */
  decoration: readonly Node[] = [];

  show({ isClaimed, eggs, need }: { isClaimed: boolean; eggs: number; need: number }) {
    for (const node of [this.hole, ...this.decoration]) stopActions(node);
    this.counter.active = !isClaimed;
    this.countLabel.string = `${eggs}/${need}`;
    this.#play(isClaimed || eggs > 0 ? 'daiji2' : 'daiji', true);
    Object.assign(this.hole, { active: !isClaimed, opacity: 255 });
    for (const part of this.decoration) Object.assign(part, { active: isClaimed, scale: 1 });
  }

  /** New eggs fall in. */
  drop(kind: 'first' | 'more') {
    this.#play(kind === 'first' ? 'baozha' : 'baozha2');
    this.spine.queue(`lanzi${this.number}_daiji2`, true);
  }

  /** It has been won. */
  decorate() {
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
