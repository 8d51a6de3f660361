import type { VideoOffer } from '#core/VideoOffer';
import { BaseUI } from '#framework/ui/BaseUI';

/** Offers a video for something. */
export abstract class VideoPopUp extends BaseUI {
  static override readonly className: string = 'VideoPopUp';

  video!: VideoOffer;

  onBtnFreeClicked() {
    this.video.play();
  }

  /** He has seen all of it. By then the view may have gone, and is paid for all the same. */
  abstract onVideoSeen(): void;

  /** From here flies what he gets. */
  protected get centre() {
    return this.isDestroyed ? { x: 0, y: 0 } : this.video.button.node.toScene();
  }
}
