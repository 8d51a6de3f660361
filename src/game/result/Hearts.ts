import { call, delay, runAction, scaleTo } from '#engine/actions';
import { Component } from '#engine/component';
import { Node, type NodeProps } from '#engine/node';
import type { Skeleton } from '#engine/skeleton/skeleton';
import { button, type ButtonProps } from '#framework/pieces/buttons';
import { money } from '#framework/pieces/money';
import { loopingSkeleton } from '#framework/pieces/loopingSkeleton';
import { picture } from '#framework/pieces/picture';
import { HEARTS_PRICE } from '#rules/features/tournament';

/** Positions of the hearts, in steps from the middle heart. */
const HEART_STEPS = [-1, 0, 1];
const HEART_DISTANCE = 62;

/** The lives that the player has left in a tournament. Needs the atlas `lobby` and the skeleton `heart`. */
export class Hearts extends Component {
  static override readonly className: string = 'Hearts';

  hearts!: readonly Skeleton[];

  set count(count: number) {
    this.hearts.forEach((heart, index) => {
      heart.node.active = index < count;
      heart.node.scale = 1;
      heart.play('animation');
    });
  }

  /** Shows the player losing a heart. `remainingCount` hearts are left afterwards. */
  loseHeart(remainingCount: number) {
    this.count = remainingCount + 1;
    const heart = this.hearts[remainingCount];
    if (heart)
      runAction(
        heart.node,
        delay(0.4),
        call(() => heart.play('burst')),
        scaleTo(0.3, 2),
      );
  }
}

export function tournamentHearts(props?: NodeProps): Hearts {
  const skeletons = HEART_STEPS.map((step) =>
    loopingSkeleton('heart', 'animation', { x: step * HEART_DISTANCE }),
  );
  const lostHearts = HEART_STEPS.map((step) =>
    picture('lobby/heart-lost', { x: step * HEART_DISTANCE, width: 48, height: 48 }),
  );
  const node = new Node({ width: 3 * HEART_DISTANCE, height: 56, ...props }, ...lostHearts, ...skeletons);
  const view = node.addComponent(Hearts);
  view.hearts = skeletons;
  return view;
}

export function fillHeartsButton(props: ButtonProps, onClick: () => void) {
  const buyButton = button('green', 'FILL THE HEART', { size: 'large', width: 340, ...props }, onClick);
  buyButton.label.node.x = -42;
  buyButton.content.add(
    money('gem-stone', HEARTS_PRICE, { look: 'heading', textColor: 'plain', x: 116, y: 1 }),
  );
  return buyButton;
}
