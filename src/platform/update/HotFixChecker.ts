import { Component } from '#engine/component';
import type { Node } from '#engine/node';
import { LogUtil } from '#framework/util/LogUtil';

declare module '#engine/node' {
  interface NodeEvents {
    /** The start may go on, after `delay` seconds. */
    VX_Version_Check: [check: { delay: number }];
  }
}

/** The start waits here until the game's files are up to date. They come with the app, so it never waits long. */
export class HotFixChecker extends Component {
  static override readonly className: string = 'HotFixChecker';

  /** Hears that the check is done. */
  notifyNode: Node | null = null;

  override start() {
    this.onVersionChecked();
  }

  onVersionChecked(delay = 0) {
    LogUtil.debug('HotFixChecker', 'App Version Check Finish!');
    this.node.active = false;
    this.notifyNode?.emit('VX_Version_Check', { delay });
  }
}
