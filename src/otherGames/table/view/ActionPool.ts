import { call, delay, runAction } from '#engine/actions';
import { Component } from '#engine/component';
import { LogUtil } from '#framework/util/LogUtil';
import { ITarvel } from '#network/ITarvel';
import { actionOf, type ActionData, type ActionName, type Step } from './actions';
import type { ThreeCardController } from './ThreeCardController';

interface Running {
  readonly name: ActionName;
  readonly command: string;
  readonly data: ActionData;
  waitsFor: Step | null;
}

/** Plays the actions of a three-card table. Each action starts immediately, or when the step that it needs is over. */
export class ActionPool extends Component {
  static override readonly className: string = 'ActionPool';

  controller!: ThreeCardController;
  arrAction: Running[] = [];

  runAction(name: ActionName, command: string, data: ActionData) {
    const waitsFor = actionOf(name).waitsFor?.(this.controller) ?? null;
    const action: Running = { name, command, data, waitsFor };
    this.arrAction.push(action);
    if (!waitsFor) this.#play(action);
  }

  #play(action: Running) {
    const { name, command, data } = action;
    const { play, lasts } = actionOf(name);
    const end = () => this.onActionFinish(action);
    play(this.controller, data, command, end);
    if (lasts === undefined) return;
    const seconds = typeof lasts === 'number' ? lasts : lasts(command);
    if (seconds) runAction(this.node, delay(seconds), call(end));
    else end();
  }

  /**
   * Removes a finished action, announces its step and starts the actions that wait for it. Does nothing if the action
   * was already removed by `removeAll`.
   */
  onActionFinish(action: Running) {
    const at = this.arrAction.lastIndexOf(action);
    if (at < 0) return;
    this.arrAction.splice(at, 1);
    const { announces } = actionOf(action.name);
    if (!announces) return;
    this.controller.onStep(announces);
    ITarvel.onMsgReceived(announces as never, action.data as never);
    for (const other of [...this.arrAction])
      if (other.waitsFor === announces) {
        other.waitsFor = null;
        this.#play(other);
      }
  }

  removeAll() {
    LogUtil.info('ActionPool', 'Action Pool Clear');
    this.arrAction = [];
  }
}
