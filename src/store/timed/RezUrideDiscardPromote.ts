import { BaseUI } from '#framework/ui/BaseUI';
import { startQuickSearch } from '#lobby/match/startQuickSearch';
import { ITarvel } from '#network/ITarvel';

/** Announces that the player can use the discard reader for free for one day, starting when this view opens. */
export class RezUrideDiscardPromote extends BaseUI {
  static override readonly className: string = 'RezUrideDiscardPromote';

  override initComplete() {
    super.initComplete();
    ITarvel.sendMsg('claimfreeshowcard');
  }

  onTryClicked() {
    const { gameCore } = this;
    this.closeUI();
    startQuickSearch(gameCore);
  }
}
