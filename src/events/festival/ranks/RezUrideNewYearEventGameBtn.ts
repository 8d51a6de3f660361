import type { Node } from '#engine/node';
import { EventGameBtn } from '#events/EventGameBtn';
import type { Countdown } from '#framework/widgets/Countdown';
import type { FestivalProfile } from '#model/events/FestivalProfile';
import { ITarvel } from '#network/ITarvel';

/** Shows the player's points, or how long he may still win the box. */
export class RezUrideNewYearEventGameBtn extends EventGameBtn {
  static override readonly className: string = 'RezUrideNewYearEventGameBtn';
  protected override readonly changes = ['getNewYearAct', 'refreshNewYearScore', 'rummystart'] as const;

  timeLabel!: Countdown;
  timePill!: Node;
  /** The end of the event that shows. It stays until the server says what comes then. */
  #end = 0;

  protected override get view() {
    const event = ITarvel.getCurPlayer()?.festivalProfile.newYearState;
    return event?.isOpen ? event.mainView : undefined;
  }

  protected override read({ newYearState: event }: FestivalProfile) {
    const { isOpen, claimBoxGift, finish, curScore, curWinNum } = event;
    this.icon = event.sign;
    if (isOpen) this.#end = finish;
    return {
      event: { isOpen: isOpen || (finish > 0 && finish === this.#end) },
      count: claimBoxGift ? curScore : undefined,
      canClaim: !claimBoxGift && curWinNum >= 3,
    };
  }

  override initComplete() {
    super.initComplete();
    this.gameCore.uiMng.addListener('getNewYearAct', this, () => {
      this.#end = 0;
      this.refreshState();
    });
  }

  override refreshState() {
    super.refreshState();
    const event = ITarvel.getCurPlayer()?.festivalProfile.newYearState;
    if (!event || !this.node.active) return;
    this.countPill.active = event.claimBoxGift;
    this.timePill.active = !event.claimBoxGift;
    if (this.timeLabel.end !== event.finish) this.timeLabel.end = event.finish;
  }
}
