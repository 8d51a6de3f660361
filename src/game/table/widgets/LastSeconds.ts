import { runAction, scaleTo, stopActions } from '#engine/actions';
import { quadOut } from '#engine/easing';
import type { Label } from '#engine/label';
import { loop } from '#engine/loop';
import type { Node } from '#engine/node';
import { BaseComponent } from '#framework/ui/RootComponent';
import type { TurnHints } from '#game/table/seats/TurnHints';

const COUNTDOWN_SECONDS = 6;

/**
 * Counts down the last seconds of the player's turn on their portrait, with a ticking sound and a red glow on the
 * screen.
 */
export class LastSeconds extends BaseComponent {
  static override readonly className: string = 'LastSeconds';

  alarm!: Node;
  disc!: Node;
  lblSeconds!: Label;
  turnHints!: TurnHints;
  #endsAt = 0;
  #shownSeconds = -1;
  #soundId: number | null = null;

  override onLoad() {
    super.onLoad();
    this.stop();
  }

  /** Counts down to the end of the turn. `endsAt` is in milliseconds since the epoch. */
  startCountdown(endsAt: number) {
    this.stop();
    this.#endsAt = endsAt;
  }

  stop() {
    this.#endsAt = 0;
    this.#showSeconds(0);
  }

  override update() {
    if (!this.#endsAt) return;
    const secondsLeft = Math.ceil((this.#endsAt - loop.now()) / 1000);
    const isCountdown = secondsLeft > 0 && secondsLeft <= COUNTDOWN_SECONDS;
    this.#showSeconds(isCountdown ? secondsLeft : 0);
  }

  /** Starts or stops the ticking, which is a single sound for the whole countdown. */
  #setTicking(isTicking: boolean) {
    if (!this.hasGameCore) return;
    const { gameMng } = this.gameCore;
    if (isTicking) this.#soundId = gameMng.playAudioEffect('countdown');
    else gameMng.stopAudioEffect(this.#soundId);
  }

  override onDestroy() {
    this.#setTicking(false);
    super.onDestroy();
  }

  #showSeconds(seconds: number) {
    if (seconds === this.#shownSeconds) return;
    const isUrgent = seconds > 0;
    const wasUrgent = this.#shownSeconds > 0;
    if (isUrgent !== wasUrgent) this.#setTicking(isUrgent);
    this.#shownSeconds = seconds;
    this.alarm.active = this.disc.active = isUrgent;
    this.turnHints.isUrgent = isUrgent;
    if (!seconds) return;
    const { node } = this.lblSeconds;
    this.lblSeconds.string = String(seconds);
    stopActions(node);
    node.scale = 1.15;
    runAction(node, scaleTo(0.4, 1, 1, quadOut));
  }
}
