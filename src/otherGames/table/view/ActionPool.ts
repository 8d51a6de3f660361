import { call, delay, runAction } from '#engine/actions';
import { Component } from '#engine/component';
import { LogUtil } from '#framework/util/LogUtil';
import { ITarvel } from '#network/ITarvel';
import { getAction, type ActionData, type ActionName, type RoundStep } from './actions';
import type { ThreeCardController } from './ThreeCardController';

interface RunningAction {
  readonly name: ActionName;
  readonly command: string;
  readonly data: ActionData;
  waitsFor: RoundStep | null;
}

/**
 * Plays the actions at a three-card table, such as dealing the cards. Each action starts immediately, or after the step
 * that it is waiting for.
 */
export class ActionPool extends Component {
  static override readonly className: string = 'ActionPool';

  controller!: ThreeCardController;
  arrAction: RunningAction[] = [];

  runAction(name: ActionName, command: string, data: ActionData) {
    const waitsFor = getAction(name).waitsFor?.(this.controller) ?? null;
    const action: RunningAction = { name, command, data, waitsFor };
    this.arrAction.push(action);
    if (!waitsFor) this.#playAction(action);
  }

  #playAction(action: RunningAction) {
    const { name, command, data } = action;
    const { play, duration } = getAction(name);
    const finishAction = () => this.onActionFinish(action);
    play(this.controller, data, command, finishAction);
    if (duration === undefined) return;
    const seconds = typeof duration === 'number' ? duration : duration(command);
    if (seconds) runAction(this.node, delay(seconds), call(finishAction));
    else finishAction();
  }

  /**
   * Removes a finished action, announces its step and starts the actions that are waiting for it. Does nothing if
   * `removeAll` has already removed the action.
   */
  onActionFinish(action: RunningAction) {
    const index = this.arrAction.lastIndexOf(action);
    if (index < 0) return;
    this.arrAction.splice(index, 1);
    const { finishedStep } = getAction(action.name);
    if (!finishedStep) return;
    this.controller.onStepFinished(finishedStep);
    ITarvel.onMsgReceived(finishedStep as never, action.data as never);
    for (const waitingAction of [...this.arrAction])
      if (waitingAction.waitsFor === finishedStep) {
        waitingAction.waitsFor = null;
        this.#playAction(waitingAction);
      }
  }

  removeAll() {
    LogUtil.info('ActionPool', 'Action Pool Clear');
    this.arrAction = [];
  }
}
