import { BaseUI } from '#framework/ui/BaseUI';

/** Thanks the player for the first login with a social account. The coins have already been credited. */
export class FBRewardView extends BaseUI {
  /** Has to match the popup's `name` in `UIInfo`, which is the same as for other reward views. */
  static override readonly className: string = 'RezUrideRewardView';
}
