import { Command } from '#data/Command';
import { FRIEND_REQUEST_RESULT } from '#data/friendRequestResult';
import { UIInfo, type UIInfoEntry } from '#data/UIInfo';
import { ITarvel } from '#network/ITarvel';
import type { S2C_Common_UserInfo } from '#network/protocol/generated/messages';
import type { GameCore } from '../GameCore';

/** Popups that say whose friend list is full, by the type of the server's answer. */
const FULL_LIST_POPUPS = new Map<number, UIInfoEntry>([
  [FRIEND_REQUEST_RESULT.OWN_LIST_IS_FULL, UIInfo.MY_FRIEND_MAX_TIP],
  [FRIEND_REQUEST_RESULT.OTHER_LIST_IS_FULL, UIInfo.HIS_FRIEND_MAX_TIP],
]);

/** Shows popups for friend requests and new friends, and updates the friend list when a friendship ends. */
export class FriendRequests {
  #shownUserId = 0;
  /** Friend requests that the player has not answered yet, oldest first. The popup shows the first one. */
  #unansweredRequests: S2C_Common_UserInfo[] = [];

  constructor(private readonly gameCore: GameCore) {}

  addListeners(target: object) {
    const { uiMng } = this.gameCore;
    const addUserListener = (
      command: 'addFriReq' | 'addFriDec' | 'delFri',
      handleUser: (user: S2C_Common_UserInfo) => void,
    ) =>
      uiMng.addAnswerListener(command, target, ({ type, userInfo }) => {
        const fullListPopup = FULL_LIST_POPUPS.get(type);
        if (fullListPopup) uiMng.openUI(fullListPopup);
        else if (userInfo) handleUser(userInfo);
      });
    addUserListener('addFriReq', (user) => this.#onFriendRequest(user));
    addUserListener('addFriDec', (user) => this.#onRequestAccepted(user));
    addUserListener('delFri', (user) => this.#onFriendRemoved(user));
    uiMng.addListener(Command.UI_CMD_SCENE_LOADED, target, () => this.#showRequestUnlessOpen());
  }

  /** Adds a friend request to the queue unless there is already one from the same user. */
  #onFriendRequest(user: S2C_Common_UserInfo) {
    if (this.#unansweredRequests.some(({ id }) => id === user.id)) return;
    this.#unansweredRequests.push(user);
    this.#showRequestUnlessOpen();
  }

  #showRequestUnlessOpen() {
    if (!this.gameCore.uiMng.isPopUpByUIKey(UIInfo.ADD_FRIEND_REQUEST)) this.#showRequest();
  }

  /**
   * Shows the oldest friend request. If the popup cannot open in this scene, or the player leaves the scene without an
   * answer, the request is shown in the next scene.
   */
  #showRequest() {
    const [user] = this.#unansweredRequests;
    const popup = user && this.gameCore.uiMng.openUI(UIInfo.ADD_FRIEND_REQUEST);
    if (!popup) return;
    this.#shownUserId = user.id;
    popup.initWithData(user);
  }

  /** Called when the player has closed the popup. */
  showNextRequest() {
    this.#forgetRequest(this.#shownUserId);
    this.#showRequest();
  }

  #forgetRequest(userId: number) {
    this.#unansweredRequests = this.#unansweredRequests.filter(({ id }) => id !== userId);
  }

  #onRequestAccepted(user: S2C_Common_UserInfo) {
    const { uiMng } = this.gameCore;
    ITarvel.sendMsg('friendlist', { i: false });
    uiMng.closeUI(UIInfo.ACCEPTED_FRIEND_TIP);
    uiMng.openUI(UIInfo.ACCEPTED_FRIEND_TIP)?.initWithData(user);
    this.#removeRequest(user.id);
  }

  /**
   * Removes the request of a user who has just become a friend. If both players sent a request, there is nothing left
   * to accept.
   */
  #removeRequest(userId: number) {
    this.#forgetRequest(userId);
    if (userId !== this.#shownUserId) return;
    const { uiMng } = this.gameCore;
    const popup = uiMng.getUIByUIKey(UIInfo.ADD_FRIEND_REQUEST);
    if (popup) return popup.closeUI();
    // If the popup is still loading, cancel it.
    uiMng.closeUI(UIInfo.ADD_FRIEND_REQUEST);
    this.#showRequestUnlessOpen();
  }

  #onFriendRemoved({ id }: S2C_Common_UserInfo) {
    const player = ITarvel.getCurPlayer();
    const friends = player?.arrFriends.filter(({ trProfile }) => trProfile.strTRID !== String(id)) ?? [];
    if (!player || friends.length === player.arrFriends.length) return;
    player.arrFriends = friends;
    player.trProfile.friendsCount = friends.length;
    this.gameCore.uiMng.dispatch(Command.UI_CMD_REMOVE_FRIEND);
  }
}
