import { Component } from '#engine/component';
import { LogUtil } from './util/LogUtil';

interface Entry<L> {
  readonly target: object | null;
  readonly listener: L;
  /** Whether the listener also receives the event's name. */
  readonly needsEventName: boolean;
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
  readonly #entriesByEvent = new Map<string, readonly Entry<L>[]>();
  /**
   * All targets that have been added. A closing scene calls `removeTarget` for hundreds of objects, and this set makes
   * it quick to skip unknown ones.
   */
  readonly #knownTargets = new WeakSet<object>();

  has(eventName: string) {
    return this.#entriesByEvent.has(eventName);
  }

  /** Adds a listener for an event. Adding the same listener again for the same target has no effect. */
  add(eventName: string, target: object | null, listener: L, needsEventName = false) {
    const entries = this.#entriesByEvent.get(eventName) ?? [];
    if (entries.some((entry) => entry.target === target && entry.listener === listener)) return;
    if (target) this.#knownTargets.add(target);
    this.#entriesByEvent.set(eventName, [...entries, { target, listener, needsEventName, isRemoved: false }]);
  }

  /** Removes a target's listener for an event, or all of its listeners for this event if `listener` is omitted. */
  remove(eventName: string, target: object | null, listener?: L) {
    this.#removeWhere(
      eventName,
      (entry) => entry.target === target && (!listener || entry.listener === listener),
    );
  }

  /** Removes all of the target's listeners. Returns the names of their events. */
  removeTarget(target: object): string[] {
    if (!this.#knownTargets.delete(target)) return [];
    const names: string[] = [];
    for (const [eventName, entries] of this.#entriesByEvent)
      if (entries.some((entry) => entry.target === target)) names.push(eventName);
    for (const eventName of names) this.remove(eventName, target);
    return names;
  }

  callEach(
    eventName: string,
    callListener: (listener: L, target: object | null, needsEventName: boolean) => void,
  ) {
    this.#removeWhere(eventName, ({ target }) => isDestroyed(target));
    const entries = this.#entriesByEvent.get(eventName) ?? [];
    for (let i = entries.length - 1; i >= 0; i--) {
      const { listener, target, needsEventName, isRemoved } = entries[i]!;
      if (isRemoved || isDestroyed(target) || (target && mutedTargets.has(target))) continue;
      try {
        callListener(listener, target, needsEventName);
      } catch (error) {
        LogUtil.err('Listeners', `A listener for "${eventName}" failed`, error);
      }
    }
  }

  #removeWhere(eventName: string, shouldRemove: (entry: Entry<L>) => boolean) {
    const entries = this.#entriesByEvent.get(eventName);
    if (!entries?.some(shouldRemove)) return;
    const remainingEntries: Entry<L>[] = [];
    for (const entry of entries) {
      if (shouldRemove(entry)) entry.isRemoved = true;
      else remainingEntries.push(entry);
    }
    if (remainingEntries.length) this.#entriesByEvent.set(eventName, remainingEntries);
    else this.#entriesByEvent.delete(eventName);
  }
}
