import { delay, fadeIn, forever, rotateBy, runAction, stopActions } from '#engine/actions';
import { Component } from '#engine/component';
import { pictureBytes } from '#engine/files';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { loader2 } from '../loader/VXLoader2';
import type { ProgressBar } from '../widgets/progress';
import { BaseUI } from './BaseUI';

/** Seconds. Nobody misses what is there sooner, and a sign that it comes would only flash up. */
const UNNOTICED = 0.5;

/** How far the pictures fill the bar between scenes. What is left is for the scene that is built of them. */
const FOR_PICTURES = 0.9;

/** Shows that something takes its time, once it does. All signs of loading come in this way. */
function showLate(sign: Node) {
  stopActions(sign);
  sign.opacity = 0;
  runAction(sign, delay(UNNOTICED), fadeIn(0.2));
}

/** Keeps taps from what lies behind while something loads, from the first moment. */
export class LoadingBg extends Component {
  static override readonly className: string = 'LoadingBg';

  bg!: Node;
  /** Hides the scene that is being left. */
  curtain!: Node;
  /** On the curtain. */
  signs!: Node;
  bar!: ProgressBar;
  percentage!: Label;
  note!: Label;
  #comeBefore = 0;

  override onLoad() {
    this.bg.on('touchend', (touch) => touch.stop());
  }

  override onEnable() {
    showLate(this.bg);
  }

  /** Scenes that are ready open before it is seen, unless it has to cover `atOnce`. */
  drawCurtain(atOnce = false) {
    this.#comeBefore = pictureBytes.come;
    this.curtain.active = true;
    showLate(atOnce ? this.signs : this.curtain);
  }

  /** It stays until the page begins anew. */
  waitForLine() {
    this.drawCurtain(true);
    this.bar.node.active = this.percentage.node.active = false;
    this.note.string = 'Waiting for your connection. The game then begins by itself.';
  }

  /** The bar runs after what has come, so that it moves evenly. */
  override update(dt: number) {
    if (!this.curtain.active) return;
    const { asked, come } = pictureBytes;
    const share =
      FOR_PICTURES * Math.min((come - this.#comeBefore) / Math.max(asked - this.#comeBefore, 1), 1);
    this.bar.progress += (share - this.bar.progress) * Math.min(5 * dt, 1);
    this.percentage.string = `${Math.round(this.bar.progress * 100)}%`;
  }
}

/** For what all views share: it leaves the one it lies on before that is destroyed. */
export class Guest extends Component {
  static override readonly className: string = 'Guest';

  override onDisable() {
    this.node.removeFromParent();
  }
}

export class LoadingIndicator extends Component {
  static override readonly className: string = 'LoadingIndicator';

  /** Goes round. */
  arc!: Node;
  /** Gives way to it for as long as it shows. */
  insteadOf: Node | null = null;

  override onLoad() {
    runAction(this.arc, forever(rotateBy(1, -360)));
  }

  override onEnable() {
    showLate(this.node);
  }

  override update() {
    if (this.insteadOf && this.node.opacity) this.insteadOf.active = false;
  }

  override onDisable() {
    if (this.insteadOf) this.insteadOf.active = true;
  }
}

/** Tells how far the loads are that are under way. */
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
