import { BaseUI } from '#framework/ui/BaseUI';

/** Covers the game until the connection is restored. */
export class Reconnecting extends BaseUI {
  static override readonly className: string = 'Reconnecting';

  override canClose = false;

  override playUIOpenAudioEffect() {}
  override playUICloseAudioEffect() {}
}
