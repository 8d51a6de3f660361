import { sendRequest } from '#core/requests';
import { Command } from '#data/Command';
import { OWN_PHOTO } from '#data/avatars';
import type { Node } from '#engine/node';
import type { TextField } from '#framework/pieces/textField';
import { BaseUI } from '#framework/ui/BaseUI';
import type { List } from '#framework/widgets/List';
import { ITarvel } from '#network/ITarvel';
import type { EventData } from '#network/protocol/types';
import { findAvatarLock, type AvatarLock } from './findAvatarLock';

const AVATAR_IDS = [203, 202, 201, 6, 7, 1, 2, 3, 4, 5];

export interface AvatarChoice {
  readonly avatarId: number;
  readonly isUsed: boolean;
  readonly lock: AvatarLock | null;
}

/** The popup for choosing an avatar. */
export class HeadIconChoose extends BaseUI {
  static override readonly className: string = 'HeadIconChoose';

  list!: List<AvatarChoice>;
  selectIcon = 0;
  /** Panel for changing the name that video recordings show. Null unless `AppConfig.VIDEO_RECORD` is set. */
  changeNamePanel: Node | null = null;
  changeNameEditBox: TextField | null = null;

  override initComplete() {
    super.initComplete();
    const { uiMng } = this.gameCore;
    uiMng.addListener(Command.UI_CMD_ICONS_LIST_LOADED, this, this.refreshIconUnlock);
    uiMng.addListener(Command.UI_CMD_HEAD_ICON_CHANGE, this, this.#selectCurrentAvatar);
    uiMng.addListener('editusericon', this, (answer: EventData<'editusericon'>) => {
      if (answer.cmd === 'error') this.#selectCurrentAvatar();
    });
    this.#selectCurrentAvatar();
  }

  /** Marks the avatar that other players currently see. */
  #selectCurrentAvatar() {
    this.selectIcon = Number(ITarvel.getCurPlayer()?.strIconID);
    this.refreshIconUnlock();
  }

  refreshIconUnlock() {
    const isSocial = ITarvel.getCurPlayer()?.isFacebookLogin() ?? false;
    this.list.data = [...(isSocial ? [OWN_PHOTO] : []), ...AVATAR_IDS].map((avatarId) => ({
      avatarId,
      isUsed: avatarId === this.selectIcon,
      lock: findAvatarLock(avatarId, this.gameCore),
    }));
  }

  toggleChangeNamePanel() {
    if (this.changeNamePanel) this.changeNamePanel.active = !this.changeNamePanel.active;
  }

  saveFakeName() {
    this.toggleChangeNamePanel();
    const player = ITarvel.getCurPlayer();
    if (player) player.fakeName = this.changeNameEditBox?.string ?? '';
  }

  onHeadIconSelect(avatarId: number) {
    if (avatarId === this.selectIcon || !sendRequest('editusericon', { i: avatarId })) return;
    this.selectIcon = avatarId;
    this.refreshIconUnlock();
  }
}
