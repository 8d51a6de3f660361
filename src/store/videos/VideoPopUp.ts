import type { VideoOffer } from '#core/VideoOffer';
import { BaseUI } from '#framework/ui/BaseUI';

/** Base class for popups that offer a reward for watching a video. */
export abstract class VideoPopUp extends BaseUI {
  static override readonly className: string = 'VideoPopUp';

  video!: VideoOffer;

  onBtnFreeClicked() {
    this.video.play();
  }

  /** Called when the player has watched the whole video, even if this popup has been closed in the meantime. */
  abstract onVideoSeen(): void;

  /** The point where the reward starts flying to the balance bar. */
  protected get flightStart() {
    return this.isDestroyed ? { x: 0, y: 0 } : this.video.button.node.convertToScene();
  }
}
