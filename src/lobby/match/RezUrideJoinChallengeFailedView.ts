import { BaseUI } from '#framework/ui/BaseUI';
import { startQuickSearch } from './startQuickSearch';

/** Shown if the player accepts a challenge that is no longer open, for example because another player was faster. */
export class RezUrideJoinChallengeFailedView extends BaseUI {
  static override readonly className: string = 'RezUrideJoinChallengeFailedView';

  onPlayClick() {
    if (this.isClosed) return;
    startQuickSearch(this.gameCore);
    this.closeUI();
  }
}
