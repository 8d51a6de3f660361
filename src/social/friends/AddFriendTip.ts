import { sendRequest } from '#core/requests';
import type { FacebookIcon } from '#core/avatars/FacebookIcon';
import { UIInfo } from '#data/UIInfo';
import type { Label } from '#engine/label';
import { BaseUI } from '#framework/ui/BaseUI';
import { GameUtils } from '#framework/util/GameUtils';
import type { TarvelUser } from '#model/TarvelUser';
import { ITarvel } from '#network/ITarvel';

/** Maximum length of the name below the avatar. The popup's message contains the full name. */
const MAX_NAME_LENGTH = 14;

/** Explains that a friend list is full, or asks for confirmation before a friend is removed. */
export class AddFriendTip extends BaseUI {
  static override readonly className: string = 'AddFriendTip';

  contentLabel!: Label;
  // Null if the popup is not about a specific friend
  facebookIcon: FacebookIcon | null = null;
  nameLabel: Label | null = null;
  #player: TarvelUser | null = null;

  setPlayer(player: TarvelUser) {
    this.#player = player;
    this.facebookIcon?.initWithTarvelUser(player);
    if (this.nameLabel) this.nameLabel.string = GameUtils.formatName(player.strTRName, MAX_NAME_LENGTH);
    // A replacement function inserts the name as it is. In a string, characters such as `$&` would have a special
    // meaning.
    this.contentLabel.string = this.contentLabel.string.replace('the player', () => player.strTRName);
  }

  /** Ends the friendship, unless the friend has already ended it while this popup was open. */
  onRemoveBtnClk() {
    const friendId = this.#player?.strTRID;
    const isFriend = ITarvel.getCurPlayer()?.arrFriends.some(({ strTRID }) => strTRID === friendId);
    if (!isFriend || sendRequest('delFri', { i: Number(friendId) })) this.closeUI();
  }

  onGoToRemoveBtnClk() {
    this.gameCore.uiMng.openUI(UIInfo.FRIENDS_VIEW);
    this.closeUI();
  }
}
