import type { Picture } from '#engine/picture';
import type { Toggle } from '#engine/toggle';
import { BaseUI } from '#framework/ui/BaseUI';
import { LocalStorage } from '#framework/util/LocalStorage';
import { getIgnoredVersionKey, type VersionConfig } from './VersionManager';

/** Offers a newer version from the app store. The layout and pictures of this popup are downloaded. */
export class VersionUpdatePopUp extends BaseUI {
  static override readonly className: string = 'VersionUpdatePopUp';

  /** The popup's elements, by their names in the configuration. */
  parts!: Record<keyof VersionConfig['ui'], Picture>;
  ignoreToggle!: Toggle;
  #version = '';

  override setInitData({ name, ui }: VersionConfig) {
    const { gameMng, versionMng } = this.gameCore;
    const language = gameMng.curLanguage === 'hi' ? 'hi' : 'en';
    this.#version = name;
    for (const [elementName, picture] of Object.entries(this.parts)) {
      const { active = true, pos, image } = ui[elementName as keyof typeof ui];
      picture.node.active = active;
      picture.node.setPosition(pos.x, pos.y);
      if (image) picture.show(versionMng.loader.cache.getImageByKey(image[language]) ?? null);
    }
  }

  onBtnIgnoreClk() {
    LocalStorage.saveLocalData(getIgnoredVersionKey(this.#version), this.ignoreToggle.isChecked);
  }

  onBtnUpdateClk() {
    this.gameCore.gameMng.openComment();
    this.closeUI();
  }

  /** Also marks the version check as complete. */
  override closeUI(isSoundOn = true) {
    const { initPopupMng } = this.gameCore;
    super.closeUI(isSoundOn);
    initPopupMng.versionUpdateComplete = true;
  }
}
