import { BaseUI } from '#framework/ui/BaseUI';

/** Thanks for a first social login. Its coins are there already. */
export class FBRewardView extends BaseUI {
  /** It shares the entry of all rewards. */
  static override readonly className: string = 'RezUrideRewardView';
}
