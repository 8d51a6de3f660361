import { Component } from '#engine/component';
import { LogUtil } from './util/LogUtil';

interface Entry<L> {
  readonly target: object | null;
  readonly listener: L;
  /** It is told the name as well. */
  readonly isNamed: boolean;
  isRemoved: boolean;
}

/** Targets that hear nothing for now, such as a scene that is about to be left. */
export const deaf = new WeakSet<object>();

const isGone = (target: object | null) => target instanceof Component && target.node.isDestroyed;

/**
 * Who listens to what, by name. The newest hears first; one that throws keeps nobody else from hearing. Those
 * removed before their turn are left out, those that join in the meantime wait for the next event.
 */
export class Listeners<L> {
  /** The lists are replaced, never changed, so a round goes on over the one it began with. */
  readonly #lists = new Map<string, readonly Entry<L>[]>();
  /** Whoever has ever listened. With a scene hundreds go that never did. */
  readonly #targets = new WeakSet<object>();

  has(name: string) {
    return this.#lists.has(name);
  }

  /** The same listener of the same target is entered only once. */
  add(name: string, target: object | null, listener: L, isNamed = false) {
    const list = this.#lists.get(name) ?? [];
    if (list.some((entry) => entry.target === target && entry.listener === listener)) return;
    if (target) this.#targets.add(target);
    this.#lists.set(name, [...list, { target, listener, isNamed, isRemoved: false }]);
  }

  /** Without a listener, all that the target has under the name go. */
  remove(name: string, target: object | null, listener?: L) {
    this.#drop(name, (entry) => entry.target === target && (!listener || entry.listener === listener));
  }

  /** Answers the names under which the target was found. */
  removeTarget(target: object): string[] {
    if (!this.#targets.delete(target)) return [];
    const names: string[] = [];
    for (const [name, list] of this.#lists)
      if (list.some((entry) => entry.target === target)) names.push(name);
    for (const name of names) this.remove(name, target);
    return names;
  }

  each(name: string, call: (listener: L, target: object | null, isNamed: boolean) => void) {
    this.#drop(name, ({ target }) => isGone(target));
    const list = this.#lists.get(name) ?? [];
    for (let i = list.length - 1; i >= 0; i--) {
      const { listener, target, isNamed, isRemoved } = list[i]!;
      if (isRemoved || isGone(target) || (target && deaf.has(target))) continue;
      try {
        call(listener, target, isNamed);
      } catch (error) {
        LogUtil.err('Listeners', `A listener of "${name}" failed`, error);
      }
    }
  }

  #drop(name: string, isDropped: (entry: Entry<L>) => boolean) {
    const list = this.#lists.get(name);
    if (!list?.some(isDropped)) return;
    for (const entry of list) entry.isRemoved ||= isDropped(entry);
    const kept = list.filter((entry) => !entry.isRemoved);
    if (kept.length) this.#lists.set(name, kept);
    else this.#lists.delete(name);
  }
}
