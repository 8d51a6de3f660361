import { Component } from '#engine/component';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import { toPrize } from '#core/rewards/prizes';
import type { CollectTask } from '#model/events/CollectState';

const PRIZE = { width: 108, height: 76 };

/**
 * The elements around a gift: a bubble with its main prize, a counter for the items that it costs, or a check mark once
 * it has been claimed.
 */
export class GiftSign extends Component {
  static override readonly className: string = 'GiftSign';

  bubble!: Node;
  prize!: Picture;
  counter!: Node;
  countLabel!: Label;
  check!: Node;

  show(gift: CollectTask | undefined, { has, isReady }: { has: number | null; isReady: boolean }) {
    const isTaken = gift?.hasClaimed ?? false;
    const [main] = gift?.reward ?? [];
    this.check.active = isTaken;
    this.bubble.active = !!main && !isTaken && !isReady;
    this.counter.active = !!gift && !isTaken && has !== null;
    this.countLabel.string = `${has ?? 0}/${gift?.needCounts ?? 0}`;
    const { prize } = this;
    prize.frame = (main && toPrize(main.type, main.count)?.picture) ?? '';
    prize.node.scale = 1;
    const { width, height } = prize.node;
    prize.node.scale = Math.min(PRIZE.width / (width || 1), PRIZE.height / (height || 1));
  }
}
