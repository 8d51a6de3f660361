import { UIInfo } from '#data/UIInfo';
import { EventStartView } from '#events/EventStartView';

export class RezUrideValentine2023StartView extends EventStartView {
  static override readonly className: string = 'RezUrideValentine2023StartView';
  protected override readonly view = UIInfo.VALENTINE_2023_VIEW;
}
