import { delay, fadeIn, forever, rotateBy, runAction, stopActions } from '#engine/actions';
import { Component } from '#engine/component';
import { pictureBytes } from '#engine/files';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { loader2 } from '../loader/VXLoader2';
import type { ProgressBar } from '../widgets/progress';
import { BaseUI } from './BaseUI';

/** Seconds before a loading indicator appears. For shorter loads it would only flash up. */
const INDICATOR_DELAY = 0.5;

/** Share of the progress bar that is filled while pictures load. The rest is for building the new scene. */
const PICTURES_SHARE = 0.9;

/** Fades in a loading indicator, but only if loading takes a while. */
function fadeInAfterDelay(sign: Node) {
  stopActions(sign);
  sign.opacity = 0;
  runAction(sign, delay(INDICATOR_DELAY), fadeIn(0.2));
}

/** Covers the screen while something is loading. Blocks taps immediately, but becomes visible only after a delay. */
export class LoadingBg extends Component {
  static override readonly className: string = 'LoadingBg';

  bg!: Node;
  /** Hides the old scene while the next one is loading. */
  curtain!: Node;
  /** The progress bar and the texts on the curtain. */
  curtainContent!: Node;
  bar!: ProgressBar;
  percentage!: Label;
  note!: Label;
  #loadedBytesBefore = 0;

  override onLoad() {
    this.bg.on('touchend', (touch) => touch.stop());
  }

  override onEnable() {
    fadeInAfterDelay(this.bg);
  }

  /**
   * Hides the old scene. Without `atOnce` the curtain appears after a delay, so scenes that load quickly open without
   * it.
   */
  showCurtain(atOnce = false) {
    this.#loadedBytesBefore = pictureBytes.received;
    this.curtain.active = true;
    fadeInAfterDelay(atOnce ? this.curtainContent : this.curtain);
  }

  /** Tells the player that the game waits for a connection. Stays until the page is reloaded. */
  showWaitingForConnection() {
    this.showCurtain(true);
    this.bar.node.active = this.percentage.node.active = false;
    this.note.string = 'Waiting for your connection. The game then begins by itself.';
  }

  /** The progress bar follows the loaded share gradually, to move evenly. */
  override update(dt: number) {
    if (!this.curtain.active) return;
    const { requested, received } = pictureBytes;
    const share =
      PICTURES_SHARE *
      Math.min((received - this.#loadedBytesBefore) / Math.max(requested - this.#loadedBytesBefore, 1), 1);
    this.bar.progress += (share - this.bar.progress) * Math.min(5 * dt, 1);
    this.percentage.string = `${Math.round(this.bar.progress * 100)}%`;
  }
}

/** Keeps a shared node, such as a loading indicator, alive: it leaves its view before the view is destroyed. */
export class SharedNode extends Component {
  static override readonly className: string = 'Guest';

  override onDisable() {
    this.node.removeFromParent();
  }
}

export class LoadingIndicator extends Component {
  static override readonly className: string = 'LoadingIndicator';

  /** The part that rotates. */
  arc!: Node;
  /** Hidden while the indicator is visible, such as the text of a button. */
  replacedNode: Node | null = null;

  override onLoad() {
    runAction(this.arc, forever(rotateBy(1, -360)));
  }

  override onEnable() {
    fadeInAfterDelay(this.node);
  }

  override update() {
    if (this.replacedNode && this.node.opacity) this.replacedNode.active = false;
  }

  override onDisable() {
    if (this.replacedNode) this.replacedNode.active = true;
  }
}

/** A view that shows how many of the current loads are complete, in per cent. */
export class Loading extends BaseUI {
  static override readonly className: string = 'Loading';

  progressLabel!: Label;
  bar!: ProgressBar;

  override onLoad() {
    super.onLoad();
    this.#show(0, 1);
  }

  override initComplete() {
    super.initComplete();
    loader2.onProgress = this.onProgress;
  }

  readonly onProgress = (completed: number, total: number) => {
    if (total) this.#show(completed, total);
  };

  #show(completed: number, total: number) {
    this.progressLabel.string = `${Math.floor((completed * 100) / total)}%`;
    this.bar.progress = completed / total;
  }

  override onDestroy() {
    if (loader2.onProgress === this.onProgress) loader2.onProgress = null;
    super.onDestroy();
  }
}
