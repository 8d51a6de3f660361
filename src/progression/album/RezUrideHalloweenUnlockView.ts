import { LocalStorage } from '#framework/util/LocalStorage';
import { SeasonBookView } from './SeasonBookView';

export class RezUrideHalloweenUnlockView extends SeasonBookView {
  static override readonly className: string = 'RezUrideHalloweenUnlockView';
  protected override readonly bookId = 1002;
  protected override readonly viewCountKey = LocalStorage.keys.HALLOWEEN_TIP_SHOW_COUNT;
}
