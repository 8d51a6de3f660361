import { EventGameBtn } from '#events/EventGameBtn';
import type { ProgressBar } from '#framework/widgets/progress';
import type { BalloonState } from '#model/events/BalloonState';
import type { TarvelPlayer } from '#model/TarvelPlayer';
import type { Answer } from '#network/protocol/types';

/** The bar's progress when the meter is full. */
const FULL_METER_PROGRESS = 0.7;
/** Speed at which the bar fills, in bar lengths per second. */
const FILL_SPEED = 1;
const FULL_METER = 100;
/**
 * If the bar drops by more than this (one percentage point of the meter) during a game, the meter was full and has
 * started over.
 */
const MIN_PROGRESS_DROP = 0.01 * FULL_METER_PROGRESS;
const NO_GAIN = { steps: 0, meterPoints: 0 };

/**
 * The balloon event's button at the table and on the win screen. Its meter fills as the player wins games. A full meter
 * earns miles and then starts over.
 */
export class RezUrideBalloonGameBtn extends EventGameBtn<BalloonState> {
  static override readonly className: string = 'RezUrideBalloonGameBtn';

  meter!: ProgressBar;
  /**
   * The progress that the bar is moving towards. Above `FULL_METER_PROGRESS`, the bar first fills up and then starts
   * over.
   */
  #targetProgress = 0;
  /**
   * Gains from the latest game that the button does not show yet: balloon steps, and percentage points on the meter.
   */
  #hiddenGain = NO_GAIN;

  protected override findEvent = ({ festivalProfile }: TarvelPlayer) => festivalProfile.balloonState;

  /** Leaves out the latest game's gains until `refreshScore` shows them. */
  protected override getButtonInfo({ mileageCount, mileageMul, hasStepBox }: BalloonState) {
    const steps = Math.max(0, mileageCount - this.#hiddenGain.steps);
    return { count: steps * mileageMul, canClaim: hasStepBox || steps > 0 };
  }

  /** The meter's level, converted to the bar's progress. */
  get #barProgress() {
    const meterPoints = this.event?.dropRate ?? 0;
    return (
      (FULL_METER_PROGRESS * ((meterPoints - this.#hiddenGain.meterPoints + FULL_METER) % FULL_METER)) /
      FULL_METER
    );
  }

  /**
   * Shows the values from before the latest game so that the win screen can animate the gain. Returns whether the game
   * has changed the meter's level.
   */
  initBtnUIWithOldScore({ hotAirMileageCount }: Answer<'ginresult'>) {
    const { curDropRate = 0 } = this.event ?? {};
    this.#hiddenGain = { steps: hotAirMileageCount ?? 0, meterPoints: curDropRate };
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
    const progress = this.#barProgress;
    const wasFull = progress < this.meter.progress - MIN_PROGRESS_DROP;
    if (wasFull) {
      // `update` fills the bar, restarts it and then counts up the miles.
      this.#targetProgress = FULL_METER_PROGRESS + progress;
    } else {
      this.#targetProgress = progress;
      super.refreshScore();
    }
  }

  override update(dt: number) {
    if (this.meter.progress >= this.#targetProgress) return;
    const nextProgress = Math.min(this.meter.progress + dt * FILL_SPEED, this.#targetProgress);
    this.meter.progress = nextProgress % FULL_METER_PROGRESS;
    if (nextProgress < FULL_METER_PROGRESS) return;
    // The bar has started over at 0.
    this.#targetProgress -= FULL_METER_PROGRESS;
    super.refreshScore();
  }
}
