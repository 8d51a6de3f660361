import { loop } from '#engine/loop';
import { BaseComponent } from '#framework/ui/RootComponent';
import { ProgressBar } from '#framework/widgets/progress';

const WARNING_MILLISECONDS = 7000;
const mixColor = (red: number, green: number) => (Math.round(red) << 16) | (Math.round(green) << 8);

/**
 * Returns the bar's colour: green while more than half of the time is left, then yellow, which gradually turns red. For
 * the last sixth of the time, the bar is red.
 */
export function getCountdownColor(remainingShare: number): number {
  if (remainingShare > 0.5) return mixColor(0, 255);
  const yellowShare = (remainingShare - 5 / 30) / (10 / 30);
  return yellowShare > 0 ? mixColor(240 + 15 * yellowShare, 240 * yellowShare) : mixColor(220, 0);
}

/**
 * A bar that fills up as a player's time runs out. For the logged-in player, a warning sound plays during the last few
 * seconds.
 */
export class CDTimeBar extends BaseComponent {
  static override readonly className: string = 'CDTimeBar';

  startTime = 0;
  duration = 1;
  isMe = false;
  countDownAudioPlayed = false;
  objProgressBar: ProgressBar | null = null;
  #sound: number | null = null;

  override onLoad() {
    super.onLoad();
    this.objProgressBar ??= this.node.getComponent(ProgressBar);
  }

  /** `startTime` is in milliseconds since the epoch. `progress` is how full the bar is at first, from 0 to 1. */
  startCountDown(startTime: number, seconds: number, progress = 0) {
    this.node.active = true;
    this.startTime = startTime;
    this.duration = seconds * 1000;
    if (!this.objProgressBar) return;
    this.objProgressBar.progress = progress;
    this.objProgressBar.bar.color = mixColor(255, 230);
  }

  override update() {
    const { objProgressBar, duration } = this;
    if (!objProgressBar) return;
    const remainingTime = Math.max(0, this.startTime + duration - loop.now());
    if (
      this.isMe &&
      remainingTime <= WARNING_MILLISECONDS &&
      !this.countDownAudioPlayed &&
      this.hasGameCore
    ) {
      this.#sound = this.gameCore.gameMng.playAudioEffect('countdown');
      this.countDownAudioPlayed = true;
    }
    objProgressBar.progress = 1 - remainingTime / duration;
    objProgressBar.bar.color = getCountdownColor(remainingTime / duration);
  }

  hide() {
    this.countDownAudioPlayed = false;
    this.node.active = false;
    this.#stopWarningSound();
  }

  #stopWarningSound() {
    if (this.#sound !== null && this.hasGameCore) this.gameCore.gameMng.stopAudioEffect(this.#sound);
    this.#sound = null;
  }

  override onDestroy() {
    this.#stopWarningSound();
    super.onDestroy();
  }
}
