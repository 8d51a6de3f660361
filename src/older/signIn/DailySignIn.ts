import { CURRENCY_KIND, type BalanceChange } from '#core/GameCore';
import { Command } from '#data/Command';
import { GameData } from '#data/GameData';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { schedule, scheduleOnce, unschedule } from '#engine/schedule';
import type { TextButton } from '#framework/pieces/buttons';
import { BaseUI } from '#framework/ui/BaseUI';
import { CommonUtil } from '#framework/util/CommonUtil';
import { LanguageData } from '#framework/util/LanguageData';
import { ITarvel } from '#network/ITarvel';
import { getDayCoins, dayNumbers, getNextDayCoins, getSignInState } from './calendar';
import type { DailySignInItem } from './DailySignInItem';
import { openNotificationReminder } from './openNotificationReminder';

/** If no coins arrive within this many seconds, the buttons are enabled again. */
const ANSWER_TIMEOUT = 5;

/**
 * The older daily bonus: coins for every day that the player returns. The amount depends on how many days in a row they
 * have returned.
 */
export class DailySignIn extends BaseUI {
  static override readonly className: string = 'DailySignIn';

  rows!: readonly DailySignInItem[];
  friendLabel!: Label;
  perFriendLabel!: Label;
  claimButton!: TextButton;
  timeLabel!: Label;
  /** Shown while the bonus can be claimed. */
  claimPanel!: Node;

  override initComplete() {
    super.initComplete();
    const { uiMng } = this.gameCore;
    uiMng.addListener('ui_cmd_sign_in', this, this.refreshCalendar);
    uiMng.addListener(Command.UI_CMD_USER_INFO_GOTTEN, this, this.refreshCalendar);
    schedule(this, this.refreshCalendar, 1, 1);
    this.refreshCalendar();
  }

  protected get friendCount() {
    return ITarvel.getCurPlayer()?.friendsCount ?? 0;
  }

  protected get friendBonus() {
    return Math.min(GameData.maxFriendSignInBonus, this.friendCount * GameData.perFriendSignInBonus);
  }

  protected get totalCoins() {
    return this.friendBonus + getNextDayCoins(getSignInState(this.gameCore.userMng).streak);
  }

  refreshCalendar() {
    const { streak, timeLeft } = getSignInState(this.gameCore.userMng);
    dayNumbers.forEach((day, index) => this.rows[index]!.updateUI(day, streak, getDayCoins(day), timeLeft));
    this.friendLabel.string = `+ ${this.friendBonus}`;
    this.perFriendLabel.string = LanguageData.t('label_text.daily_bonus_friend_bonus_desc', {
      per: GameData.perFriendSignInBonus,
      max: GameData.maxFriendSignInBonus,
    });
    this.claimPanel.active = timeLeft === 0;
    this.timeLabel.node.active = timeLeft > 0;
    this.timeLabel.string = CommonUtil.getTimeString(timeLeft);
    this.showTotal();
  }

  protected showTotal() {
    this.claimButton.label.string = String(this.totalCoins);
  }

  protected get claimButtons(): readonly TextButton[] {
    return [this.claimButton];
  }

  /** Claims the bonus. The coins fly from the button when they arrive. */
  onClaimClk() {
    this.#setButtonsEnabled(false);
    this.gameCore.userMng?.signin();
    this.showNetworkDelayLoading();
    this.gameCore.uiMng.addListener(Command.UI_CMD_CHIPS_CHANGE_FOR_FLY, this, this.#receiveCoins);
    scheduleOnce(this, this.#stopWaitingForAnswer, ANSWER_TIMEOUT);
  }

  #setButtonsEnabled(isEnabled: boolean) {
    for (const button of this.claimButtons) button.interactable = isEnabled;
  }

  #stopWaitingForAnswer() {
    this.gameCore.uiMng.removeListener(Command.UI_CMD_CHIPS_CHANGE_FOR_FLY, this);
    this.hideNetworkDelayLoading();
    this.#setButtonsEnabled(true);
  }

  #receiveCoins(gain: BalanceChange) {
    unschedule(this, this.#stopWaitingForAnswer);
    this.#stopWaitingForAnswer();
    this.showGain(gain);
    openNotificationReminder(this.gameCore);
  }

  override closeUI(isSoundOn = true) {
    this.gameCore.initPopupMng.dailySignInComplete = true;
    super.closeUI(isSoundOn);
  }

  protected showGain(gain: BalanceChange) {
    this.gameCore.gameMng.playChipsFly(gain, CURRENCY_KIND.COINS, this.claimButton.node.convertToScene());
  }
}
