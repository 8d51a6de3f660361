import { BaseUI } from '#framework/ui/BaseUI';

/** Thanks the player for the first login with a social account. The coins have already been credited. */
export class FBRewardView extends BaseUI {
  /** All reward views share one entry in the list of popups. */
  static override readonly className: string = 'RezUrideRewardView';
}
