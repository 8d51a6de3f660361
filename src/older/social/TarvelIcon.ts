import { Component } from '#engine/component';
import { Picture } from '#engine/picture';
import { scenes } from '#engine/scenes';
import type { TarvelProfile } from '#model/TarvelProfile';
import { IconFrameCache } from '../framework/frameCaches';

const SIZE = 174;

/** Shows an avatar by its index in the scene's `IconFrameCache`. */
export class TarvelIcon extends Component {
  static override readonly className: string = 'TarvelIcon';

  nIconID: number | null = null;
  trProfile: TarvelProfile | null = null;
  iconSprite: Picture | null = null;

  override onLoad() {
    this.iconSprite ??= this.node.getComponent(Picture);
  }

  setTarvelProfile(profile: TarvelProfile) {
    this.onLoad();
    this.trProfile = profile;
    this.setIconIndex(0);
  }

  setIconIndex(index: number) {
    this.nIconID = index;
    this.refreshIconFrame();
  }

  refreshIconFrame() {
    const frame = scenes.current?.getComponent(IconFrameCache)?.getIconFrameWithID(this.nIconID ?? -1);
    if (frame && this.iconSprite) this.iconSprite.frame = frame;
    this.iconSprite?.node.setSize(SIZE, SIZE);
  }
}
