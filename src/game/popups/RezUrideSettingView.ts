import type { GameManager } from '#core/GameCore';
import type { Label } from '#engine/label';
import type { Toggle } from '#engine/toggle';
import { BaseUI } from '#framework/ui/BaseUI';

export type Setting = keyof Pick<GameManager, 'sound' | 'music' | 'vibration'>;

/** What the player may switch on and off, and which version runs. */
export class RezUrideSettingView extends BaseUI {
  static override readonly className: string = 'RezUrideSettingView';

  soundToggle!: Toggle;
  musicToggle!: Toggle;
  vibrationToggle!: Toggle;
  labelVersion!: Label;

  override initComplete() {
    super.initComplete();
    const { gameMng, gameVersion } = this.gameCore;
    this.soundToggle.isChecked = gameMng.sound;
    this.musicToggle.isChecked = gameMng.music;
    this.vibrationToggle.isChecked = gameMng.vibration;
    this.labelVersion.string = `V: ${gameVersion}`;
  }

  onEffectOnOff(setting: Setting, isOn: boolean) {
    this.gameCore.gameMng[setting] = isOn;
  }
}
