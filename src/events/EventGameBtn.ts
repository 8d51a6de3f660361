import { EVENT_LEVEL } from '#data/eventLevel';
import { UIInfo, type UIInfoEntry } from '#data/UIInfo';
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
import type { EventRecord } from '#model/events/EventRecord';
import type { FestivalProfile } from '#model/events/FestivalProfile';
import type { TarvelPlayer } from '#model/TarvelPlayer';
import { ITarvel } from '#network/ITarvel';
import type { Answer, MessageName } from '#network/protocol/types';

/** He may take part. */
const isGrown = () => (ITarvel.getCurPlayer()?.nLevel ?? 0) >= EVENT_LEVEL;

/** How an event shows at the table. */
export interface Sign {
  readonly event: Pick<EventRecord, 'isOpen'>;
  /** What the player has for it, if that is counted. */
  readonly count?: number;
  /** Something waits there for him. */
  readonly canClaim: boolean;
}

/** Leads from the table to an event, and is there while that is open. */
export abstract class EventGameBtn extends BaseComponent {
  static override readonly className: string = 'EventGameBtn';

  mainBtn!: Button;
  face!: Picture;
  /** What the face shows once it is needed. */
  icon = '';
  scoreLabel!: ScrollUpLabel;
  countPill!: Node;
  canClaimIcon!: Node;
  tip!: Tip;

  protected abstract readonly view: UIInfoEntry | undefined;
  /** What changes its count. */
  protected abstract readonly changes: readonly MessageName[];
  /** Null while the player has nothing to do there. */
  protected abstract read(events: FestivalProfile, player: TarvelPlayer): Sign | null;

  protected get sign(): Sign | null {
    const player = ITarvel.getCurPlayer();
    if (!player || ITarvel.isTrainingMode() || ITarvel.isGuideMode()) return null;
    const sign = this.read(player.festivalProfile, player);
    return sign?.event.isOpen ? sign : null;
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
    for (const change of ['RoomJoin', ...this.changes] as const)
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
    if (!this.sign) return;
    if (!isGrown()) this.tip.tell(`Level ${EVENT_LEVEL} to unlock!`, touch);
    else if (this.view) this.gameCore.uiMng.openUI(this.view);
  }
}

export class RezUrideDiggingEventGameBtn extends EventGameBtn {
  static override readonly className: string = 'RezUrideDiggingEventGameBtn';
  protected override readonly view = UIInfo.DIGGING_VIEW;
  protected override readonly changes = ['getDiggingAct', 'refreshDiggingScore', 'unlockDiggingPos'] as const;

  protected override read({ diggingState: event }: FestivalProfile) {
    return { event, count: event.spadeCount, canClaim: event.spadeCount > 0 };
  }
}

export class RezUrideSnakeGameBtn extends EventGameBtn {
  static override readonly className: string = 'RezUrideSnakeGameBtn';
  protected override readonly view = UIInfo.SNAKE_VIEW;
  protected override readonly changes = [
    'getSnakeChessAct',
    'snakeChessActDigging',
    'orderAddSnakeChess',
    'refreshSnakeScore',
  ] as const;

  protected override read({ snakeState: event }: FestivalProfile) {
    return { event, count: event.curDiggingCount, canClaim: false };
  }
}

export class RezUridePetGameBtn extends EventGameBtn {
  static override readonly className: string = 'RezUridePetGameBtn';
  protected override readonly view = UIInfo.PET_VIEW;
  protected override readonly changes = [] as const;

  protected override read({ petState: event }: FestivalProfile) {
    return { event, canClaim: isGrown() && (event.checkPetCanBorn() || event.checkPetHasMaxCoin()) };
  }
}

/** Seconds for a whole meter. */
const FILLING = 1;
const FULL = 100;
const NOTHING = { units: 0, rate: 0 };

/** Also shows the meter that games fill: when it is full, it begins anew and has brought miles. */
export class RezUrideBalloonGameBtn extends EventGameBtn {
  static override readonly className: string = 'RezUrideBalloonGameBtn';
  protected override readonly view = UIInfo.BALLOON_VIEW;
  protected override readonly changes = ['getHotAirBallAct', 'refreshBalloonScore'] as const;

  meter!: ProgressBar;
  /** Where the meter is going; beyond 1 it passes full on its way. */
  #target = 0;
  /** Won in the last game, while its news has not come. */
  #ahead = NOTHING;

  protected override read({ balloonState: event }: FestivalProfile) {
    const units = Math.max(0, event.mileageCount - this.#ahead.units);
    return { event, count: units * event.mileageMul, canClaim: event.hasStepBox || units > 0 };
  }

  get #rate() {
    const rate = ITarvel.getCurPlayer()?.festivalProfile.balloonState.dropRate ?? 0;
    return ((rate - this.#ahead.rate + FULL) % FULL) / FULL;
  }

  /** Beside a won game it begins as it was before. Answers whether the game has moved the meter. */
  initBtnUIWithOldScore({ hotAirMileageCount }: Answer<'ginresult'>) {
    const { curDropRate = 0 } = ITarvel.getCurPlayer()?.festivalProfile.balloonState ?? {};
    this.#ahead = { units: hotAirMileageCount ?? 0, rate: curDropRate };
    return curDropRate > 0;
  }

  override initComplete() {
    this.meter.progress = this.#target = this.#rate;
    super.initComplete();
  }

  override refreshState() {
    super.refreshState();
    this.meter.node.active = isGrown();
  }

  override refreshScore() {
    this.#ahead = NOTHING;
    const rate = this.#rate;
    const isFull = rate < this.meter.progress - 0.01;
    this.#target = isFull ? 1 + rate : rate;
    if (!isFull) super.refreshScore();
  }

  override update(dt: number) {
    if (this.meter.progress >= this.#target) return;
    const next = Math.min(this.meter.progress + dt / FILLING, this.#target);
    this.meter.progress = next % 1;
    if (next < 1) return;
    this.#target -= 1;
    super.refreshScore();
  }
}
