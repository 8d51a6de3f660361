import { above } from '../above';
import { BaseManager } from '../BaseManager';
import { Listeners } from '../Listeners';

/**
 * A listener takes the event's data, or its name and data, or nothing. The number of its parameters tells which,
 * so default values and rest parameters are not for listeners.
 */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each event has data of its own
export type BusListener = (() => unknown) | ((data: any) => unknown) | ((name: string, data: any) => unknown);

const isLocal = (name: string) => name.startsWith('ui');

/**
 * The one place where views, widgets and managers hear of things: local events, whose names begin with "ui", and
 * what the server says, which the network facade passes on.
 */
export abstract class EventBus extends BaseManager {
  readonly #listeners = new Listeners<BusListener>();

  addListener(name: string, target: object, listener: BusListener) {
    if (!isLocal(name)) above.tarvel.addListener(name, this, this.dispatch);
    this.#listeners.add(name, target, listener);
  }

  /** Without a listener, all that the target has under the name go. */
  removeListener(name: string, target: object, listener?: BusListener) {
    this.#listeners.remove(name, target, listener);
    this.#leaveServer(name);
  }

  /** Drops all that the target hears, here and on the network facade. */
  removeListenerWithTarget(target: object) {
    for (const name of this.#listeners.removeTarget(target)) this.#leaveServer(name);
    above.tarvel.removeListenerWithTarget(target);
  }

  #leaveServer(name: string) {
    if (!isLocal(name) && !this.#listeners.has(name)) above.tarvel.removeListener(name, this, this.dispatch);
  }

  /** Calls the listeners of that name before it returns, the newest first. */
  dispatch(name: string, data?: unknown) {
    this.#listeners.each(name, (listener, target) => {
      if (listener.length === 0) (listener as () => unknown).call(target);
      else if (listener.length === 1) (listener as (data: unknown) => unknown).call(target, data);
      else if (listener.length === 2)
        (listener as (name: string, data: unknown) => unknown).call(target, name, data);
    });
  }
}
