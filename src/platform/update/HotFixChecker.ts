import { Component } from '#engine/component';
import type { Node } from '#engine/node';
import { loadPrefab } from '#engine/prefabFiles';
import { LogUtil } from '#framework/util/LogUtil';
import type { HotFix } from './HotFix';

declare module '#engine/node' {
  interface NodeEvents {
    /** The start may go on, after `delay` seconds. */
    VX_Version_Check: [check: { delay: number }];
  }
}

/** The start waits here until the game's files are up to date. So far they come with the app, and it never waits. */
export class HotFixChecker extends Component {
  static override readonly className: string = 'HotFixChecker';
  static needHotFixCheck = false;

  /** Hears that the check is done. */
  notifyNode: Node | null = null;

  override start() {
    if (HotFixChecker.needHotFixCheck) void this.#check();
    else this.onVersionChecked();
  }

  async #check() {
    const build = await loadPrefab('Prefabs/Loading/HotFix').catch(() => null);
    if (this.isDestroyed) return;
    if (!build) return this.onVersionChecked();
    const view = build();
    const update = view.getComponentByName('HotFix') as HotFix;
    update.onDone = (delay) => this.onVersionChecked(delay);
    this.node.addChild(view);
  }

  onVersionChecked(delay = 0) {
    LogUtil.debug('HotFixChecker', 'App Version Check Finish!');
    this.node.active = false;
    this.notifyNode?.emit('VX_Version_Check', { delay });
  }
}
