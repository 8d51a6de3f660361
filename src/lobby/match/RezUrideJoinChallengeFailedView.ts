import { BaseUI } from '#framework/ui/BaseUI';
import { quickStart } from './quickStart';

/** Somebody else has accepted the challenge before. */
export class RezUrideJoinChallengeFailedView extends BaseUI {
  static override readonly className: string = 'RezUrideJoinChallengeFailedView';

  onPlayClick() {
    if (this.isClosed) return;
    quickStart(this.gameCore);
    this.closeUI();
  }
}
