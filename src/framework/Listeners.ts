import { Component } from '#engine/component';
import { LogUtil } from './util/LogUtil';

interface Entry<L> {
  readonly target: object | null;
  readonly listener: L;
  /** Whether the listener also receives the event's name. */
  readonly isNamed: boolean;
  isRemoved: boolean;
}

/** Targets that currently receive no events, such as a scene that is about to be closed. */
export const mutedTargets = new WeakSet<object>();

const isDestroyed = (target: object | null) => target instanceof Component && target.node.isDestroyed;

/**
 * Event listeners, by event name. The newest listener is called first, and an error in one listener does not affect the
 * others. Listeners that are removed during an event are skipped, and new ones are called from the next event on.
 */
export class Listeners<L> {
  /** Lists are replaced instead of changed, so `callEach` can safely finish the list that it has started. */
  readonly #listsByName = new Map<string, readonly Entry<L>[]>();
  /**
   * All targets that have been added. A closing scene calls `removeTarget` for hundreds of objects, and this set makes
   * it quick to skip unknown ones.
   */
  readonly #knownTargets = new WeakSet<object>();

  has(name: string) {
    return this.#listsByName.has(name);
  }

  /** Adds a listener for an event. Adding the same listener again for the same target has no effect. */
  add(name: string, target: object | null, listener: L, isNamed = false) {
    const list = this.#listsByName.get(name) ?? [];
    if (list.some((entry) => entry.target === target && entry.listener === listener)) return;
    if (target) this.#knownTargets.add(target);
    this.#listsByName.set(name, [...list, { target, listener, isNamed, isRemoved: false }]);
  }

  /** Removes a target's listener for an event, or all of its listeners for this event if `listener` is omitted. */
  remove(name: string, target: object | null, listener?: L) {
    this.#removeWhere(name, (entry) => entry.target === target && (!listener || entry.listener === listener));
  }

  /** Removes all of the target's listeners. Returns the names of their events. */
  removeTarget(target: object): string[] {
    if (!this.#knownTargets.delete(target)) return [];
    const names: string[] = [];
    for (const [name, list] of this.#listsByName)
      if (list.some((entry) => entry.target === target)) names.push(name);
    for (const name of names) this.remove(name, target);
    return names;
  }

  callEach(name: string, call: (listener: L, target: object | null, isNamed: boolean) => void) {
    this.#removeWhere(name, ({ target }) => isDestroyed(target));
    const list = this.#listsByName.get(name) ?? [];
    for (let i = list.length - 1; i >= 0; i--) {
      const { listener, target, isNamed, isRemoved } = list[i]!;
      if (isRemoved || isDestroyed(target) || (target && mutedTargets.has(target))) continue;
      try {
        call(listener, target, isNamed);
      } catch (error) {
        LogUtil.err('Listeners', `A listener for "${name}" failed`, error);
      }
    }
  }

  #removeWhere(name: string, shouldRemove: (entry: Entry<L>) => boolean) {
    const list = this.#listsByName.get(name);
    if (!list?.some(shouldRemove)) return;
    const remainingEntries: Entry<L>[] = [];
    for (const entry of list) {
      if (shouldRemove(entry)) entry.isRemoved = true;
      else remainingEntries.push(entry);
    }
    if (remainingEntries.length) this.#listsByName.set(name, remainingEntries);
    else this.#listsByName.delete(name);
  }
}
