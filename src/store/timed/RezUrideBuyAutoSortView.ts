import { TimedOfferView } from './TimedOfferView';

export class RezUrideBuyAutoSortView extends TimedOfferView {
  static override readonly className: string = 'RezUrideBuyAutoSortView';
  override readonly type = 2;
}
