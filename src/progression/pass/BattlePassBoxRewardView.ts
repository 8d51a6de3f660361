import type { Skeleton } from '#engine/skeleton/skeleton';
import { BaseUI } from '#framework/ui/BaseUI';

/** Shows how a gift box of the battle pass opens. After this view, the callback shows the cards from the box. */
export class BattlePassBoxRewardView extends BaseUI {
  static override readonly className: string = 'BattlePassBoxRewardView';

  box!: Skeleton;
  #onClosed: (() => void) | null = null;

  override setInitData(onClosed: () => void) {
    this.#onClosed = onClosed;
  }

  override initComplete() {
    super.initComplete();
    this.box.play('animation');
    this.box.queue('animation2', false, 1);
    this.box.queue('animation3', true);
  }

  override closeUI(isSoundOn = true) {
    if (this.isClosed) return;
    super.closeUI(isSoundOn);
    this.#onClosed?.();
  }
}
