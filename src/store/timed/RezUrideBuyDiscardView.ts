import { TimedOfferView } from './TimedOfferView';

export class RezUrideBuyDiscardView extends TimedOfferView {
  static override readonly className: string = 'RezUrideBuyDiscardView';
  override readonly type = 5;
}
