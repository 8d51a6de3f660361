import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { schedule } from '#engine/schedule';
import { BaseComponent } from '#framework/ui/RootComponent';
import { CommonUtil } from '#framework/util/CommonUtil';
import { now } from '#model/now';

/** Counts down to the next daily bonus, which the daily wheel pays out. A tap is only reported to analytics. */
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

  /** Time of the next bonus in seconds since the epoch, or a negative number if the server has not sent it yet. */
  get #nextBonusTime() {
    return this.gameCore.userMng?.nextSignInTime ?? -1;
  }

  countDown() {
    const isKnown = this.#nextBonusTime >= 0;
    const left = Math.max(0, Math.floor(this.#nextBonusTime - now()));
    this.iconNode.active = isKnown;
    this.normalPanel.active = isKnown && left > 0;
    this.collectPanel.active = isKnown && left === 0;
    this.countDownLabel.string = left > 0 ? CommonUtil.getTimeString(left) : '';
  }

  onBonusClk() {
    if (this.#nextBonusTime >= 0) this.gameCore.dataAnalysisMng.sendData('DailyBonus_Lobby');
  }
}
