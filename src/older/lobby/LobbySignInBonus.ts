import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { schedule } from '#engine/schedule';
import { BaseComponent } from '#framework/ui/RootComponent';
import { CommonUtil } from '#framework/util/CommonUtil';
import { now } from '#model/now';

/** Counts down to the next daily bonus, which is paid out by the daily wheel. Taps are only reported to analytics. */
export class LobbySignInBonus extends BaseComponent {
  static override readonly className: string = 'LobbySignInBonus';

  iconNode!: Node;
  normalPanel!: Node;
  collectPanel!: Node;
  countDownLabel!: Label;

  override initComplete() {
    schedule(this, this.countDown, 1);
    this.gameCore.uiMng.addListener('signin', this, this.countDown);
    this.countDown();
  }

  /** When the next bonus is due, in seconds since the epoch. Negative if the server has not sent the time yet. */
  get #nextBonusTime() {
    return this.gameCore.userMng?.nextSignInTime ?? -1;
  }

  countDown() {
    const isKnown = this.#nextBonusTime >= 0;
    const timeLeft = Math.max(0, Math.floor(this.#nextBonusTime - now()));
    this.iconNode.active = isKnown;
    this.normalPanel.active = isKnown && timeLeft > 0;
    this.collectPanel.active = isKnown && timeLeft === 0;
    this.countDownLabel.string = timeLeft > 0 ? CommonUtil.getTimeString(timeLeft) : '';
  }

  onBonusClk() {
    if (this.#nextBonusTime >= 0) this.gameCore.dataAnalysisMng.sendData('DailyBonus_Lobby');
  }
}
