import type { ClientCardId } from '#data/cards';
import {
  call,
  delay,
  fadeIn,
  fadeOut,
  repeatForever,
  moveTo,
  jumpTo,
  runAction,
  scaleTo,
  sequence,
  stopActions,
  parallel,
} from '#engine/actions';
import { Component } from '#engine/component';
import { quadOut } from '#engine/easing';
import type { Node, Point } from '#engine/node';
import type { RezUridePokerCard } from '#game/hand/RezUridePokerCard';

/** What the animated hand demonstrates: a tap, or a card being moved. */
export type Gesture =
  { readonly tap: Point } | { readonly card: ClientCardId; readonly from: Point; readonly to: Point };

const MOVE_SECONDS = 1;
const PAUSE_SECONDS = 0.5;

/** An animated hand that repeatedly shows the player their next move. */
export class Pointer extends Component {
  static override readonly className: string = 'Pointer';

  hand!: Node;
  card!: RezUridePokerCard;
  gesture: Gesture | null = null;

  show(gesture: Gesture | null) {
    this.gesture = gesture;
    this.restartAnimation();
  }

  /** Restarts the animation immediately, for example after the player has tried something else. */
  restartAnimation() {
    const { node, gesture } = this;
    stopActions(node);
    stopActions(this.hand);
    node.active = gesture !== null;
    if (!gesture) return;
    const isTap = 'tap' in gesture;
    this.card.node.active = !isTap;
    if (isTap) {
      node.setPosition(gesture.tap.x, gesture.tap.y);
      node.opacity = 255;
      return runAction(this.hand, repeatForever(TAP_ACTION));
    }
    this.hand.scale = 1;
    this.card.show(gesture.card);
    const { from, to } = gesture;
    const movement = sequence(
      jumpTo(from.x, from.y),
      call(({ parent }) => {
        if (parent) node.opacity = 0;
      }),
      fadeIn(0.2),
      moveTo(MOVE_SECONDS, to.x, to.y, quadOut),
      fadeOut(0.2),
      delay(PAUSE_SECONDS),
    );
    runAction(node, repeatForever(movement));
  }
}

const TAP_ACTION = sequence(
  call((hand) => {
    hand.scale = 1.3;
    hand.opacity = 0;
  }),
  parallel(fadeIn(0.3), scaleTo(0.3, 1)),
  scaleTo(0.2, 1.1),
  scaleTo(0.2, 1),
  delay(PAUSE_SECONDS),
);
