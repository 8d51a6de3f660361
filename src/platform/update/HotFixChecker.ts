import { Component } from '#engine/component';
import type { Node } from '#engine/node';
import { loadPrefab } from '#engine/prefabFiles';
import { LogUtil } from '#framework/util/LogUtil';
import type { HotFix } from './HotFix';

declare module '#engine/node' {
  interface NodeEvents {
    /** The check for updates is complete, and the game may start after `delay` seconds. */
    VX_Version_Check: [check: { delay: number }];
  }
}

/**
 * Delays the start of the game until its files are up to date. Currently disabled because all files come with the app.
 */
export class HotFixChecker extends Component {
  static override readonly className: string = 'HotFixChecker';
  static needHotFixCheck = false;

  /** Receives the event "VX_Version_Check" when the check is complete. */
  notifyNode: Node | null = null;

  override start() {
    if (HotFixChecker.needHotFixCheck) void this.#openHotFix();
    else this.onVersionChecked();
  }

  async #openHotFix() {
    const buildView = await loadPrefab('Prefabs/Loading/HotFix').catch(() => null);
    if (this.isDestroyed) return;
    if (!buildView) return this.onVersionChecked();
    const view = buildView();
    const hotFix = view.getComponentByName('HotFix') as HotFix;
    hotFix.onDone = (delay) => this.onVersionChecked(delay);
    this.node.addChild(view);
  }

  onVersionChecked(delay = 0) {
    LogUtil.debug('HotFixChecker', 'App Version Check Finish!');
    this.node.active = false;
    this.notifyNode?.emit('VX_Version_Check', { delay });
  }
}
