import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { BaseComponent } from '#framework/ui/RootComponent';
import { LanguageData } from '#framework/util/LanguageData';
import { getDayState } from './calendar';
import { GameUtils } from '#framework/util/GameUtils';

/** One day in the daily bonus calendar. */
export class DailySignInItem extends BaseComponent {
  static override readonly className: string = 'DailySignInItem';

  titleLabel!: Label;
  rewardLabel!: Label;
  todayBg!: Node;
  signedMark!: Node;

  updateUI(day: number, streak: number, coins: number, timeLeft: number) {
    const { isToday, isSigned } = getDayState(day, streak, timeLeft);
    this.titleLabel.string = isToday
      ? LanguageData.t('label_text.today')
      : LanguageData.t('label_text.daily_bonus_day', { day });
    this.rewardLabel.string = GameUtils.formatNumber(coins);
    this.rewardLabel.node.active = !isSigned;
    this.todayBg.active = isToday;
    this.signedMark.active = isSigned;
  }
}

export class RezUrideDailySignInItem extends DailySignInItem {
  static override readonly className: string = 'RezUrideDailySignInItem';
}
