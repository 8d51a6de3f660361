import { EventStartView } from '#events/EventStartView';
import { ITarvel } from '#network/ITarvel';

export class RezUrideNewYearStartView extends EventStartView {
  static override readonly className: string = 'RezUrideNewYearStartView';

  protected override get view() {
    const event = ITarvel.getCurPlayer()?.festivalProfile.newYearState;
    return event?.isOpen ? event.mainView : undefined;
  }
}
