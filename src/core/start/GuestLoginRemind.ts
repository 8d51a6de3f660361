import { BaseUI } from '#framework/ui/BaseUI';

/** Tells a guest, before his first game, what an account is good for. */
export class GuestLoginRemind extends BaseUI {
  static override readonly className: string = 'GuestLoginRemind';

  guestLoginDelegate: (() => void) | null = null;
  fbLoginDelegate: (() => void) | null = null;

  onGuestBtnClk() {
    this.closeUI();
    this.guestLoginDelegate?.();
  }

  onFBBtnClk() {
    this.closeUI();
    this.fbLoginDelegate?.();
  }

  // The buttons say enough.
  override playUIOpenAudioEffect() {}
  override playUICloseAudioEffect() {}
}
