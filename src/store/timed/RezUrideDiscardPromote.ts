import { BaseUI } from '#framework/ui/BaseUI';
import { quickStart } from '#lobby/match/quickStart';
import { ITarvel } from '#network/ITarvel';

/** The discard reader is free for a day. That begins when he reads of it. */
export class RezUrideDiscardPromote extends BaseUI {
  static override readonly className: string = 'RezUrideDiscardPromote';

  override initComplete() {
    super.initComplete();
    ITarvel.sendMsg('claimfreeshowcard');
  }

  onTryClicked() {
    const { gameCore } = this;
    this.closeUI();
    quickStart(gameCore);
  }
}
