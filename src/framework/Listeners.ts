import { Component } from '#engine/component';
import { LogUtil } from './util/LogUtil';

interface Entry<L> {
  readonly target: object | null;
  readonly listener: L;
  /** Whether the listener also receives the name of the event. */
  readonly isNamed: boolean;
  isRemoved: boolean;
}

/** Targets that receive no events at the moment, such as a scene that is about to be closed. */
export const mutedTargets = new WeakSet<object>();

const isDestroyed = (target: object | null) => target instanceof Component && target.node.isDestroyed;

/**
 * Event listeners by the name of the event. The newest listener is called first, and an error in one does not affect
 * the others. Listeners that are removed during an event are skipped, and new ones are called from the next event on.
 */
export class Listeners<L> {
  /** Lists are replaced and never changed, so that `callEach` can finish the list with which it has started. */
  readonly #listsByName = new Map<string, readonly Entry<L>[]>();
  /**
   * Targets that were added, so that `removeTarget` can quickly skip others. A closing scene calls it for hundreds of
   * objects.
   */
  readonly #knownTargets = new WeakSet<object>();

  has(name: string) {
    return this.#listsByName.has(name);
  }

  /** Adding the same listener again for the same target has no effect. */
  add(name: string, target: object | null, listener: L, isNamed = false) {
    const list = this.#listsByName.get(name) ?? [];
    if (list.some((entry) => entry.target === target && entry.listener === listener)) return;
    if (target) this.#knownTargets.add(target);
    this.#listsByName.set(name, [...list, { target, listener, isNamed, isRemoved: false }]);
  }

  /** Without `listener`, all listeners of the target for this event are removed. */
  remove(name: string, target: object | null, listener?: L) {
    this.#removeWhere(name, (entry) => entry.target === target && (!listener || entry.listener === listener));
  }

  /** Removes all listeners of the target. Returns the names of their events. */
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
        LogUtil.err('Listeners', `A listener of "${name}" failed`, error);
      }
    }
  }

  #removeWhere(name: string, isDropped: (entry: Entry<L>) => boolean) {
    const list = this.#listsByName.get(name);
    if (!list?.some(isDropped)) return;
    for (const entry of list) entry.isRemoved ||= isDropped(entry);
    const kept = list.filter((entry) => !entry.isRemoved);
    if (kept.length) this.#listsByName.set(name, kept);
    else this.#listsByName.delete(name);
  }
}
