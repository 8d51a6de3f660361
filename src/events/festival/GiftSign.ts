import { Component } from '#engine/component';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import { toPrize } from '#core/rewards/prizes';
import type { CollectTask } from '#model/events/CollectState';

const MAX_PRIZE_SIZE = { width: 108, height: 76 };

/**
 * What is shown around a gift: a bubble with its main prize, a counter for the items that it costs, or a check mark
 * once the player has claimed it.
 */
export class GiftSign extends Component {
  static override readonly className: string = 'GiftSign';

  bubble!: Node;
  prize!: Picture;
  counter!: Node;
  countLabel!: Label;
  check!: Node;

  show(gift: CollectTask | undefined, { owned, isReady }: { owned: number | null; isReady: boolean }) {
    const isTaken = gift?.hasClaimed ?? false;
    const [main] = gift?.reward ?? [];
    this.check.active = isTaken;
    this.bubble.active = !!main && !isTaken && !isReady;
    this.counter.active = !!gift && !isTaken && owned !== null;
    this.countLabel.string = `${owned ?? 0}/${gift?.needCounts ?? 0}`;
    const { prize } = this;
    prize.frame = (main && toPrize(main.type, main.count)?.picture) ?? '';
    prize.node.scale = 1;
    const { width, height } = prize.node;
    prize.node.scale = Math.min(MAX_PRIZE_SIZE.width / (width || 1), MAX_PRIZE_SIZE.height / (height || 1));
  }
}
