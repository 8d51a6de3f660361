import { ITarvel } from '#network/ITarvel';
import { VideoPopUp } from './VideoPopUp';

/**
 * Offers coins for watching a video. The popup closes when the video starts, and the coins are requested once it is
 * over.
 */
export class AdFreeChipsPopUp extends VideoPopUp {
  static override readonly className: string = 'AdFreeChipsPopUp';

  override onBtnFreeClicked() {
    super.onBtnFreeClicked();
    this.closeUI();
  }

  override onVideoSeen() {
    ITarvel.gameCore?.userMng?.requestAdvChips();
  }
}
