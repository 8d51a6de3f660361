import { BaseUI } from '#framework/ui/BaseUI';

/** Keeps the player from what lies behind until the line stands again. */
export class Reconnecting extends BaseUI {
  static override readonly className: string = 'Reconnecting';

  override canClose = false;

  override playUIOpenAudioEffect() {}
  override playUICloseAudioEffect() {}
}
