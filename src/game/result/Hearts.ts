import { call, delay, runAction, scaleTo } from '#engine/actions';
import { Component } from '#engine/component';
import { Node, type NodeProps } from '#engine/node';
import type { Skeleton } from '#engine/skeleton/skeleton';
import { button, type ButtonProps } from '#framework/pieces/buttons';
import { money } from '#framework/pieces/money';
import { loopingSkeleton } from '#framework/pieces/loopingSkeleton';
import { picture } from '#framework/pieces/picture';
import { HEARTS_PRICE } from '#rules/features/tournament';

/** Positions of the hearts, counted from the middle one. */
const HEART_STEPS = [-1, 0, 1];
const HEART_DISTANCE = 62;

/** The lives that the player has left in a tournament. Needs the atlas `lobby` and the skeleton `heart`. */
export class Hearts extends Component {
  static override readonly className: string = 'Hearts';

  hearts!: readonly Skeleton[];

  set count(count: number) {
    this.hearts.forEach((heart, index) => {
      Object.assign(heart.node, { active: index < count, scale: 1 });
      heart.play('animation');
    });
  }

  /** Shows how the player loses a heart, so that `left` hearts remain. */
  loseHeart(left: number) {
    this.count = left + 1;
    const heart = this.hearts[left];
    if (heart)
      runAction(
        heart.node,
        delay(0.4),
        call(() => heart.play('burst')),
        scaleTo(0.3, 2),
      );
  }
}

export function hearts(place?: NodeProps): Hearts {
  const hearts = HEART_STEPS.map((step) =>
    loopingSkeleton('heart', 'animation', { x: step * HEART_DISTANCE }),
  );
  const places = hearts.map(({ node }) => picture('lobby/heart-lost', { x: node.x, width: 48, height: 48 }));
  const size = { width: 3 * HEART_DISTANCE, height: 56 };
  return Object.assign(new Node({ ...size, ...place }, ...places, ...hearts).addComponent(Hearts), {
    hearts,
  });
}

export function fillHeartsButton(props: ButtonProps, onClick: () => void) {
  const made = button('green', 'FILL THE HEART', { size: 'large', width: 340, ...props }, onClick);
  made.label.node.x = -42;
  made.content.add(money('gem-stone', HEARTS_PRICE, { look: 'heading', ink: 'plain', x: 116, y: 1 }));
  return made;
}
