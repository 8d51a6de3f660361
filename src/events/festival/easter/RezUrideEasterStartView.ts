import { UIInfo } from '#data/UIInfo';
import { EventStartView } from '#events/EventStartView';

export class RezUrideEasterStartView extends EventStartView {
  static override readonly className: string = 'RezUrideEasterStartView';
  protected override readonly view = UIInfo.GIN_RUMMY_EASTER_VIEW;
}
