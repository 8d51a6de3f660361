import type { UIInfoEntry } from '#data/UIInfo';
import type { Button } from '#engine/button';
import type { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import { loadPictures } from '#engine/pictures';
import { schedule } from '#engine/schedule';
import type { Touch } from '#engine/touch';
import type { Tip } from '#framework/pieces/tip';
import { BaseComponent } from '#framework/ui/RootComponent';
import type { ScrollUpLabel } from '#framework/widgets/labels';
import type { ProgressBar } from '#framework/widgets/progress';
import type { BalloonState } from '#model/events/BalloonState';
import type { EventRecord, TableSign } from '#model/events/EventRecord';
import type { TarvelPlayer } from '#model/TarvelPlayer';
import { ITarvel } from '#network/ITarvel';
import type { Answer } from '#network/protocol/types';

/** Leads from the table to an event, and is there while that is open. */
export abstract class EventGameBtn<E extends EventRecord = EventRecord> extends BaseComponent {
  static override readonly className: string = 'EventGameBtn';

  mainBtn!: Button;
  face!: Picture;
  /** What the face shows once it is needed. */
  icon = '';
  scoreLabel!: ScrollUpLabel;
  countPill!: Node;
  canClaimIcon!: Node;
  tip!: Tip;

  protected abstract find(player: TarvelPlayer): E;

  protected get event(): E | null {
    const player = ITarvel.getCurPlayer();
    return player && this.find(player);
  }

  protected get view(): UIInfoEntry | null | undefined {
    return this.event?.view;
  }

  protected isOpen(event: E) {
    return event.isOpen;
  }

  protected read(event: E): TableSign | null {
    return event.tableSign;
  }

  protected get sign(): TableSign | null {
    const { event } = this;
    if (!event || ITarvel.isTrainingMode() || ITarvel.isGuideMode()) return null;
    return this.isOpen(event) ? this.read(event) : null;
  }

  override initComplete() {
    this.node.active = false;
    this.refreshState();
    // The end of an event comes without a message.
    schedule(this, this.refreshState, 1);
    // What is hidden has no clock. It may be wanted at the next table of this scene.
    const refresh = () => {
      this.refreshState();
      this.refreshScore();
    };
    for (const change of ['RoomJoin', ...(this.event?.changes ?? [])] as const)
      this.gameCore.uiMng.addListener(change, this, refresh);
  }

  refreshState() {
    const { sign, node } = this;
    if (sign && !node.active) this.scoreLabel.initNumber(sign.count ?? 0);
    if (sign) this.canClaimIcon.active = sign.canClaim;
    if (node.active === !!sign) return;
    node.active = !!sign;
    if (sign) {
      this.countPill.active = sign.count !== undefined;
      // The table does without until then.
      loadPictures('events').then(
        () => (this.face.frame = this.icon),
        () => {},
      );
    }
  }

  /** Rolls to what has been won. */
  refreshScore() {
    const { sign } = this;
    if (sign) this.scoreLabel.endNumber = sign.count ?? 0;
  }

  onBtnEventClk(touch: Touch) {
    this.refreshState();
    const { event, view } = this;
    if (!event || !this.sign) return;
    if (!event.isUnlocked) this.tip.tell(`Level ${event.fromLevel} to unlock!`, touch);
    else if (view) this.gameCore.uiMng.openUI(view);
  }
}

export class RezUrideDiggingEventGameBtn extends EventGameBtn {
  static override readonly className: string = 'RezUrideDiggingEventGameBtn';
  protected override find = ({ festivalProfile }: TarvelPlayer) => festivalProfile.diggingState;
}

export class RezUrideSnakeGameBtn extends EventGameBtn {
  static override readonly className: string = 'RezUrideSnakeGameBtn';
  protected override find = ({ festivalProfile }: TarvelPlayer) => festivalProfile.snakeState;
}

export class RezUridePetGameBtn extends EventGameBtn {
  static override readonly className: string = 'RezUridePetGameBtn';
  protected override find = ({ festivalProfile }: TarvelPlayer) => festivalProfile.petState;
}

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
