import { rotateTo, runAction, stopActions } from '#engine/actions';
import { quadOut } from '#engine/easing';
import { loop } from '#engine/loop';
import type { Node } from '#engine/node';
import type { Radial } from '#engine/radial';
import type { Skeleton } from '#engine/skeleton/skeleton';
import { BaseComponent } from '#framework/ui/RootComponent';

/** So many seconds before its end the player's turn begins to tick. */
const TICKS = 6;
const URGENT_TIME = 5000;
const GREEN = 0x6ef08a;
const RED = 0xff4d6d;
/** From the player to his rival. */
const ARROW_TURN = 75;

/** The ring around a pile: what is left of a turn, and an arrow at the one who plays. */
export class RezUrideTimeBar extends BaseComponent {
  static override readonly className: string = 'RezUrideTimeBar';

  countdownProgressBar!: Radial;
  countdownArrow!: Node;
  /** Calls the player to his turn. */
  spineArrow!: Skeleton;

  /** Without a server nobody is hurried: the ring stays full. */
  isUnlimited = false;
  #endsAt = 0;
  #duration = 1;
  #ticksLeft = 0;
  #sound: number | null = null;

  override onLoad() {
    super.onLoad();
    this.hide();
  }

  /** From a moment in milliseconds, for so many seconds. The arrow points at one who sits below or opposite. */
  startCountDown(isMe: boolean, startTime: number, seconds: number, isBelow = isMe) {
    this.#silence();
    this.#duration = seconds * 1000;
    this.#endsAt = startTime + this.#duration;
    this.#ticksLeft = isMe ? TICKS : 0;
    this.countdownProgressBar.node.active = this.countdownArrow.active = true;
    this.countdownProgressBar.share = 1;

    const arrow = this.countdownArrow;
    stopActions(arrow);
    runAction(arrow, rotateTo(0.6, isBelow ? 0 : ARROW_TURN * arrow.scaleX, quadOut));
    if (!isMe) return this.spineArrow.clear();
    this.spineArrow.play('animation');
    this.spineArrow.queue('animation');
    this.spineArrow.queue('animation');
  }

  hide() {
    this.countdownProgressBar.node.active = this.countdownArrow.active = false;
    this.#silence();
  }

  override update() {
    if (this.isUnlimited || !this.countdownArrow.active) return;
    const left = Math.max(this.#endsAt - loop.now(), 0);
    this.countdownProgressBar.share = left / this.#duration;
    this.countdownProgressBar.node.color = left > URGENT_TIME ? GREEN : RED;
    if (!this.#ticksLeft || left > 1000 * this.#ticksLeft || !this.hasGameCore) return;
    this.#ticksLeft = Math.ceil(left / 1000) - 1;
    this.#sound = this.gameCore.gameMng.playAudioEffect('countdown');
  }

  #silence() {
    if (this.#sound !== null && this.hasGameCore) this.gameCore.gameMng.stopAudioEffect(this.#sound);
    this.#sound = null;
  }

  override onDestroy() {
    this.#silence();
    super.onDestroy();
  }
}
