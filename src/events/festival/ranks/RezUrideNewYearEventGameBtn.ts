import type { Node } from '#engine/node';
import { EventGameBtn } from '#events/EventGameBtn';
import type { Countdown } from '#framework/widgets/Countdown';
import type { NewYearState } from '#model/events/NewYearState';
import type { TarvelPlayer } from '#model/TarvelPlayer';

/** Shows the player's points, or how long he may still win the box. */
export class RezUrideNewYearEventGameBtn extends EventGameBtn<NewYearState> {
  static override readonly className: string = 'RezUrideNewYearEventGameBtn';

  timeLabel!: Countdown;
  timePill!: Node;
  /** The end of the event that shows. It stays until the server says what comes then. */
  #end = 0;

  protected override find = ({ festivalProfile }: TarvelPlayer) => festivalProfile.newYearState;

  protected override get view() {
    return this.event?.isOpen ? this.event.mainView : undefined;
  }

  protected override isOpen({ isOpen, finish }: NewYearState) {
    if (isOpen) this.#end = finish;
    return finish > 0 && finish === this.#end;
  }

  protected override read(event: NewYearState) {
    this.icon = event.sign;
    return super.read(event);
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
    const { event } = this;
    if (!event || !this.node.active) return;
    this.countPill.active = event.claimBoxGift;
    this.timePill.active = !event.claimBoxGift;
    if (this.timeLabel.end !== event.finish) this.timeLabel.end = event.finish;
  }
}
