import { LocalStorage } from '#framework/util/LocalStorage';
import { SeasonBookView } from './SeasonBookView';

export class RezUrideValentineView extends SeasonBookView {
  static override readonly className: string = 'RezUrideValentineView';
  protected override readonly bookId = 1001;
  protected override readonly viewCountKey = LocalStorage.keys.VALENTINE_TIP_SHOW_COUNT;
}
