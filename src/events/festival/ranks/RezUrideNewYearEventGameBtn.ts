import type { Node } from '#engine/node';
import { EventGameBtn } from '#events/EventGameBtn';
import type { Countdown } from '#framework/widgets/Countdown';
import type { NewYearState } from '#model/events/NewYearState';
import type { TarvelPlayer } from '#model/TarvelPlayer';

/**
 * The ranking event's table button. It shows the remaining time at first, and the player's points once they have
 * claimed the gift box.
 */
export class RezUrideNewYearEventGameBtn extends EventGameBtn<NewYearState> {
  static override readonly className: string = 'RezUrideNewYearEventGameBtn';

  timeLabel!: Countdown;
  timePill!: Node;
  /**
   * The event's end time, as shown on the button. The button stays visible after this time until the server sends the
   * next state.
   */
  #shownEndTime = 0;

  protected override findEvent = ({ festivalProfile }: TarvelPlayer) => festivalProfile.newYearState;

  protected override get view() {
    return this.event?.isOpen ? this.event.mainView : undefined;
  }

  protected override shouldShowButton({ isOpen, finish }: NewYearState) {
    if (isOpen) this.#shownEndTime = finish;
    return finish > 0 && finish === this.#shownEndTime;
  }

  override initComplete() {
    super.initComplete();
    this.gameCore.uiMng.addListener('getNewYearAct', this, () => {
      this.#shownEndTime = 0;
      this.refreshState();
    });
  }

  override refreshState() {
    const { event } = this;
    if (event) this.iconName = event.buttonPicture;
    super.refreshState();
    if (!event || !this.node.active) return;
    this.countPill.active = event.claimBoxGift;
    this.timePill.active = !event.claimBoxGift;
    if (this.timeLabel.end !== event.finish) this.timeLabel.end = event.finish;
  }
}
