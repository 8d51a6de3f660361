import type { Picture } from '#engine/picture';
import type { Toggle } from '#engine/toggle';
import { BaseUI } from '#framework/ui/BaseUI';
import { LocalStorage } from '#framework/util/LocalStorage';
import { ignoredKey, type VersionConfig } from './VersionManager';

/** Offers the store's newer version. Its looks come from outside, with the news. */
export class VersionUpdatePopUp extends BaseUI {
  static override readonly className: string = 'VersionUpdatePopUp';

  /** By their names in the configuration. */
  parts!: Record<keyof VersionConfig['ui'], Picture>;
  ignoreToggle!: Toggle;
  #version = '';

  override setInitData({ name, ui }: VersionConfig) {
    const { gameMng, versionMng } = this.gameCore;
    const language = gameMng.curLanguage === 'hi' ? 'hi' : 'en';
    this.#version = name;
    for (const [part, picture] of Object.entries(this.parts)) {
      const { active = true, pos, image } = ui[part as keyof typeof ui];
      picture.node.active = active;
      picture.node.setPosition(pos.x, pos.y);
      if (image) picture.show(versionMng.loader.cache.getImageByKey(image[language]) ?? null);
    }
  }

  onBtnIgnoreClk() {
    LocalStorage.saveLocalData(ignoredKey(this.#version), this.ignoreToggle.isChecked);
  }

  onBtnUpdateClk() {
    this.gameCore.gameMng.openComment();
    this.closeUI();
  }

  /** Whatever waits in the lobby may come now. */
  override closeUI(isSoundOn = true) {
    const { initPopupMng } = this.gameCore;
    super.closeUI(isSoundOn);
    initPopupMng.versionUpdateComplete = true;
  }
}
