import { BaseUI } from './BaseUI';

/** An effect over the whole screen: no sound of its own, and keys pass it by. */
export class BaseEffect extends BaseUI {
  static override readonly className: string = 'BaseEffect';

  override get takesTaps() {
    return false;
  }

  override playUIOpenAudioEffect() {}
  override playUICloseAudioEffect() {}
  override onKeyDown() {}
  override onBackButtonClk() {}
}
