import { GameData } from '#data/GameData';
import { RezUrideDailyWheelView } from '#progression/wheel/RezUrideDailyWheelView';
import { ITarvel } from '#network/ITarvel';

/** The older daily wheel: a single wheel with coins, without a second one for the multiplier. */
export class DailyWheelView extends RezUrideDailyWheelView {
  static override readonly className: string = 'RezUrideDailyWheelView';

  protected override get lineValues() {
    const { nLevel = 1, friendsCount = 0 } = ITarvel.getCurPlayer()?.trProfile ?? {};
    return [
      this.prize.coins,
      nLevel * GameData.perLevelSignInBonus,
      friendsCount * GameData.perFriendSignInBonus,
    ];
  }

  protected override get totalCoins() {
    return this.lineValues.reduce((sum, value) => sum + value, 0);
  }

  protected override onCollected() {
    this.closeUI();
  }
}
