import type { Node } from './node';
import { report } from './report';

/**
 * A piece of behaviour or looks on a node. Hooks run only while the node is in the live tree: `onLoad` once,
 * before all others and parents first; `start` before the first `update`.
 *
 * Fields, hub and opening data are set between construction and load, so a constructor must never call a hook.
 */
export abstract class Component {
  /** The name by which others find this class: a text, because minifying changes the real one. */
  static readonly className: string = 'Component';

  declare readonly node: Node;
  /** The load hook has begun; `isLoaded` tells that it is through. */
  hasBegun = false;
  isLoaded = false;
  isEnabled = false;
  isDestroyed = false;

  /** On its node, long before it loads: the place to set up what must work from the first moment. */
  onAttach() {}
  onLoad() {}
  onEnable() {}
  start() {}
  /** `dt` in seconds. A class that does not override it costs nothing per frame. */
  update(_dt: number) {}
  onDisable() {}
  onDestroy() {}

  get isLive() {
    return !this.isDestroyed && this.node.isLive;
  }
}

/** A class to look components up by; abstract ones find their subclasses. */
export type ComponentClass<T extends Component = Component> = abstract new () => T;

type Hook = 'onLoad' | 'onEnable' | 'start' | 'onDisable' | 'onDestroy';

/** A hook that fails is reported, also to the nodes above, and keeps nobody else from theirs. */
export function run(component: Component, hook: Hook) {
  try {
    component[hook]();
  } catch (error) {
    for (let node: Node | null = component.node; node; node = node.parent) node.emit('failed');
    report.failure(`${hook} of ${classNameOf(component)}`, error);
  }
}

export const classNameOf = (component: Component) => (component.constructor as typeof Component).className;
