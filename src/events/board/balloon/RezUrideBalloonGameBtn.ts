import { EventGameBtn } from '#events/EventGameBtn';
import type { ProgressBar } from '#framework/widgets/progress';
import type { BalloonState } from '#model/events/BalloonState';
import type { TarvelPlayer } from '#model/TarvelPlayer';
import type { Answer } from '#network/protocol/types';

/** What a full meter shows of its bar. */
const FULL_BAR = 0.7;
/** Bars in a second. */
const FILLING = 1;
const FULL = 100;
const NOTHING = { units: 0, rate: 0 };

/** Also shows the meter that games fill: when it is full, it begins anew and has brought miles. */
export class RezUrideBalloonGameBtn extends EventGameBtn<BalloonState> {
  static override readonly className: string = 'RezUrideBalloonGameBtn';

  meter!: ProgressBar;
  /** Where the bar is going; beyond that of a full meter it begins anew on its way. */
  #target = 0;
  /** Won in the last game, while its news has not come. */
  #ahead = NOTHING;

  protected override find = ({ festivalProfile }: TarvelPlayer) => festivalProfile.balloonState;

  /** What a game has won counts once the player has seen it come. */
  protected override read({ mileageCount, mileageMul, hasStepBox }: BalloonState) {
    const units = Math.max(0, mileageCount - this.#ahead.units);
    return { count: units * mileageMul, canClaim: hasStepBox || units > 0 };
  }

  /** As the bar shows it. */
  get #rate() {
    const rate = this.event?.dropRate ?? 0;
    return (FULL_BAR * ((rate - this.#ahead.rate + FULL) % FULL)) / FULL;
  }

  /** Beside a won game it begins as it was before. Answers whether the game has moved the meter. */
  initBtnUIWithOldScore({ hotAirMileageCount }: Answer<'ginresult'>) {
    const { curDropRate = 0 } = this.event ?? {};
    this.#ahead = { units: hotAirMileageCount ?? 0, rate: curDropRate };
    return curDropRate > 0;
  }

  override initComplete() {
    this.meter.progress = this.#target = this.#rate;
    super.initComplete();
  }

  override refreshState() {
    super.refreshState();
    this.meter.node.active = this.event?.isUnlocked ?? false;
  }

  override refreshScore() {
    this.#ahead = NOTHING;
    const rate = this.#rate;
    const isFull = rate < this.meter.progress - 0.01 * FULL_BAR;
    this.#target = isFull ? FULL_BAR + rate : rate;
    if (!isFull) super.refreshScore();
  }

  override update(dt: number) {
    if (this.meter.progress >= this.#target) return;
    const next = Math.min(this.meter.progress + dt * FILLING, this.#target);
    this.meter.progress = next % FULL_BAR;
    if (next < FULL_BAR) return;
    this.#target -= FULL_BAR;
    super.refreshScore();
  }
}
