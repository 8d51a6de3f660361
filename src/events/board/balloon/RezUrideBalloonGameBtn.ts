import { EventGameBtn } from '#events/EventGameBtn';
import type { ProgressBar } from '#framework/widgets/progress';
import type { BalloonState } from '#model/events/BalloonState';
import type { TarvelPlayer } from '#model/TarvelPlayer';
import type { Answer } from '#network/protocol/types';

/** Progress of the bar at which the meter counts as full. */
const FULL_METER_PROGRESS = 0.7;
/** Speed at which the bar fills, in bar lengths per second. */
const FILL_SPEED = 1;
const FULL_METER = 100;
const NO_GAIN = { units: 0, rate: 0 };

/**
 * The balloon event's button, at the table and on the win screen. It includes a meter that won games fill. Each time
 * the meter is full, it brings miles and starts again.
 */
export class RezUrideBalloonGameBtn extends EventGameBtn<BalloonState> {
  static override readonly className: string = 'RezUrideBalloonGameBtn';

  meter!: ProgressBar;
  /**
   * Progress at which the bar's animation ends. Above `FULL_METER_PROGRESS`, the meter becomes full on the way and starts again.
   */
  #targetProgress = 0;
  /**
   * Gains of the last game that the button does not show yet: steps of the balloon, and percentage points of the meter.
   */
  #hiddenGain = NO_GAIN;

  protected override findEvent = ({ festivalProfile }: TarvelPlayer) => festivalProfile.balloonState;

  /** Leaves out the gains of the last game until `refreshScore` shows them. */
  protected override getButtonInfo({ mileageCount, mileageMul, hasStepBox }: BalloonState) {
    const units = Math.max(0, mileageCount - this.#hiddenGain.units);
    return { count: units * mileageMul, canClaim: hasStepBox || units > 0 };
  }

  /** The level of the meter as progress of the bar. */
  get #barProgress() {
    const rate = this.event?.dropRate ?? 0;
    return (FULL_METER_PROGRESS * ((rate - this.#hiddenGain.rate + FULL_METER) % FULL_METER)) / FULL_METER;
  }

  /**
   * Shows the values from before the last game, so that the win screen can animate the gain. Returns whether the game
   * has changed the level of the meter.
   */
  initBtnUIWithOldScore({ hotAirMileageCount }: Answer<'ginresult'>) {
    const { curDropRate = 0 } = this.event ?? {};
    this.#hiddenGain = { units: hotAirMileageCount ?? 0, rate: curDropRate };
    return curDropRate > 0;
  }

  override initComplete() {
    this.meter.progress = this.#targetProgress = this.#barProgress;
    super.initComplete();
  }

  override refreshState() {
    super.refreshState();
    this.meter.node.active = this.event?.isUnlocked ?? false;
  }

  override refreshScore() {
    this.#hiddenGain = NO_GAIN;
    const rate = this.#barProgress;
    const isFull = rate < this.meter.progress - 0.01 * FULL_METER_PROGRESS;
    this.#targetProgress = isFull ? FULL_METER_PROGRESS + rate : rate;
    if (!isFull) super.refreshScore();
  }

  override update(dt: number) {
    if (this.meter.progress >= this.#targetProgress) return;
    const next = Math.min(this.meter.progress + dt * FILL_SPEED, this.#targetProgress);
    this.meter.progress = next % FULL_METER_PROGRESS;
    if (next < FULL_METER_PROGRESS) return;
    this.#targetProgress -= FULL_METER_PROGRESS;
    super.refreshScore();
  }
}
