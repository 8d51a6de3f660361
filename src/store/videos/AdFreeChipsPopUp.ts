import { ITarvel } from '#network/ITarvel';
import { VideoPopUp } from './VideoPopUp';

/** Coins for a video. They come once it has been seen, when this has long gone. */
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
