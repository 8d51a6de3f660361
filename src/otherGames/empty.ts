import { Component } from '#engine/component';
import { BaseUI } from '#framework/ui/BaseUI';

/* Names that scenes of the other card games put on their nodes. They do nothing there. */

export class ActionFactory extends Component {
  createAction() {
    return null;
  }
}
export class ActionManager extends Component {}
export class RoomResetAction extends Component {}
export class UserRoomEnterAction extends Component {}
export class UserRoomExitAction extends Component {}
export class UserStandUpAction extends Component {}
export class TarvelEncoder extends Component {}
export class Player extends Component {}
export class PromotionObj extends Component {}
export class FriendsRoomSummary extends BaseUI {}
/** Of table modes and kinds of games. */
export class GameTableCache extends Component {
  arrGameTableMode: readonly string[] = [];
  arrGameType: readonly string[] = [];
}
