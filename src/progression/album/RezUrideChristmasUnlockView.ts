import { LocalStorage } from '#framework/util/LocalStorage';
import { SeasonBookView } from './SeasonBookView';

export class RezUrideChristmasUnlockView extends SeasonBookView {
  static override readonly className: string = 'RezUrideChristmasUnlockView';
  protected override readonly bookId = 1003;
  protected override readonly viewCountKey = LocalStorage.keys.CHRISTMAS_TIP_SHOW_COUNT;
}
