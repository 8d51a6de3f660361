import { delay, fadeIn, repeatForever, rotateBy, runAction, stopActions } from '#engine/actions';
import { Component } from '#engine/component';
import { pictureBytes } from '#engine/files';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { loader2 } from '../loader/VXLoader2';
import type { ProgressBar } from '../widgets/progress';
import { BaseUI } from './BaseUI';

/** Delay in seconds before a loading indicator appears, because it would only flicker during shorter loads. */
const INDICATOR_DELAY = 0.5;

/** Fraction of the progress bar for loading pictures. The rest is for building the new scene. */
const PICTURES_SHARE = 0.9;

/** Fades in a loading indicator, but only if loading takes a while. */
function fadeInAfterDelay(node: Node) {
  stopActions(node);
  node.opacity = 0;
  runAction(node, delay(INDICATOR_DELAY), fadeIn(0.2));
}

/** Covers the screen while something is loading. Blocks taps immediately, but becomes visible only after a delay. */
export class LoadingBg extends Component {
  static override readonly className: string = 'LoadingBg';

  bg!: Node;
  /** Hides the old scene while the next one is loading. */
  curtain!: Node;
  /** The progress bar and the text on the curtain. */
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
   * Hides the old scene. Unless `isImmediate` is set, the curtain appears only after a delay and is not seen if the new
   * scene loads quickly.
   */
  showCurtain(isImmediate = false) {
    this.#loadedBytesBefore = pictureBytes.received;
    this.curtain.active = true;
    fadeInAfterDelay(isImmediate ? this.curtainContent : this.curtain);
  }

  /** Tells the player that the game is waiting for a connection. The message stays until the page is reloaded. */
  showWaitingForConnection() {
    this.showCurtain(true);
    this.bar.node.active = false;
    this.percentage.node.active = false;
    this.note.string = 'Waiting for your connection. The game will start on its own.';
  }

  /** Moves the progress bar gradually towards the loaded fraction so that it does not jump. */
  override update(dt: number) {
    if (!this.curtain.active) return;
    const { requested, received } = pictureBytes;
    const loadedBytes = received - this.#loadedBytesBefore;
    const totalBytes = Math.max(requested - this.#loadedBytesBefore, 1);
    const loadedShare = PICTURES_SHARE * Math.min(loadedBytes / totalBytes, 1);
    this.bar.progress += (loadedShare - this.bar.progress) * Math.min(5 * dt, 1);
    this.percentage.string = `${Math.round(this.bar.progress * 100)}%`;
  }
}

/**
 * Keeps a shared node, such as a loading indicator, alive by removing it from its view before the view is destroyed.
 */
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
  /** A node that is hidden while the indicator is visible, such as a button's text. */
  replacedNode: Node | null = null;

  override onLoad() {
    runAction(this.arc, repeatForever(rotateBy(1, -360)));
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

/** Shows the progress of the current loads as a percentage. */
export class Loading extends BaseUI {
  static override readonly className: string = 'Loading';

  progressLabel!: Label;
  bar!: ProgressBar;

  override onLoad() {
    super.onLoad();
    this.#showProgress(0, 1);
  }

  override initComplete() {
    super.initComplete();
    loader2.onProgress = this.onProgress;
  }

  readonly onProgress = (completed: number, total: number) => {
    if (total) this.#showProgress(completed, total);
  };

  #showProgress(completed: number, total: number) {
    this.progressLabel.string = `${Math.floor((completed * 100) / total)}%`;
    this.bar.progress = completed / total;
  }

  override onDestroy() {
    if (loader2.onProgress === this.onProgress) loader2.onProgress = null;
    super.onDestroy();
  }
}
