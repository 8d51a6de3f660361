import type { VideoOffer } from '#core/VideoOffer';
import { BaseUI } from '#framework/ui/BaseUI';

/** Base class for popups that offer something for watching a video. */
export abstract class VideoPopUp extends BaseUI {
  static override readonly className: string = 'VideoPopUp';

  video!: VideoOffer;

  onBtnFreeClicked() {
    this.video.play();
  }

  /**
   * Called when the player has watched the whole video. The player gets the reward even if this popup has been closed.
   */
  abstract onVideoSeen(): void;

  /** The point from which the reward flies to the balance bar. */
  protected get flightStart() {
    return this.isDestroyed ? { x: 0, y: 0 } : this.video.button.node.toScene();
  }
}
