import { Component } from '#engine/component';
import { BaseUI } from '#framework/ui/BaseUI';

/* Empty stand-ins for components that scenes in the other card games refer to by name. */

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
export class GameTableCache extends Component {
  arrGameTableMode: readonly string[] = [];
  arrGameType: readonly string[] = [];
}
