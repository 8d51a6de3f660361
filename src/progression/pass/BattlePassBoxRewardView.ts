import type { Skeleton } from '#engine/skeleton/skeleton';
import { BaseUI } from '#framework/ui/BaseUI';

/** Shows how a gift box from the battle pass opens. When the view closes, the callback shows the cards from the box. */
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
