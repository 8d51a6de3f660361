import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { schedule } from '#engine/schedule';
import { BaseComponent } from '#framework/ui/RootComponent';
import { CommonUtil } from '#framework/util/CommonUtil';
import { now } from '#model/now';

/** Counts down to the coins of the next day, which then come by themselves. */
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

  /** Below 0 until the server has told it. */
  get #next() {
    return this.gameCore.userMng?.nextSignInTime ?? -1;
  }

  countDown() {
    const isKnown = this.#next >= 0;
    const left = Math.max(0, Math.floor(this.#next - now()));
    this.iconNode.active = isKnown;
    this.normalPanel.active = isKnown && left > 0;
    this.collectPanel.active = isKnown && left === 0;
    this.countDownLabel.string = left > 0 ? CommonUtil.getTimeString(left) : '';
  }

  onBonusClk() {
    if (this.#next >= 0) this.gameCore.dataAnalysisMng.sendData('DailyBonus_Lobby');
  }
}
