import { runtime } from '#data/Config';
import { Skeleton } from '#engine/skeleton/skeleton';
import { BaseComponent } from '#framework/ui/RootComponent';

/** Removes the skeleton animation from its node on devices that are too slow for it. */
export class SpineCtrl extends BaseComponent {
  static override readonly className: string = 'SpineCtrl';

  override start() {
    this.#removeSkeletonIfEffectsDisabled();
  }

  override initComplete() {
    this.#removeSkeletonIfEffectsDisabled();
  }

  #removeSkeletonIfEffectsDisabled() {
    const skeleton = this.node.getComponent(Skeleton);
    if (skeleton && runtime.needDisableEffect) skeleton.path = '';
  }
}
