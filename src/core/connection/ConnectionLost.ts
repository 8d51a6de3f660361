import { runtime } from '#data/Config';
import { ConnectionProblem } from '#data/connection';
import type { Label } from '#engine/label';
import type { Touch } from '#engine/touch';
import { callAndroid } from '#framework/native/callNative';
import { BaseUI } from '#framework/ui/BaseUI';
import { LanguageData, type PlainPhrase } from '#framework/util/LanguageData';

const TEXTS: Record<ConnectionProblem, PlainPhrase> = {
  [ConnectionProblem.KICKED]: 'label_text.connection_lost_kick_desc',
  [ConnectionProblem.LOST]: 'label_text.connection_lost_desc',
};

/** Tells the player that the connection has been lost. A tap on the button reconnects. */
export class ConnectionLost extends BaseUI {
  static override readonly className: string = 'ConnectionLost';

  labelTitle!: Label;
  labelContent!: Label;

  #type = ConnectionProblem.LOST;

  set type(type: ConnectionProblem) {
    this.#type = type;
    this.labelTitle.string = LanguageData.t('label_text.connection_lost');
    this.labelContent.string = LanguageData.t(TEXTS[type]);
  }

  override setInitData(problem: ConnectionProblem) {
    this.type = problem;
  }

  onReconnectBtnClk() {
    const { serverMng } = this.gameCore;
    this.closeUI();
    const isOffline =
      !runtime.isInstantGame && callAndroid('com/vornix/utils/DeviceUtil', 'hasNetwork') === false;
    if (isOffline) serverMng?.connectionProblem(ConnectionProblem.LOST, true);
    else serverMng?.reconnect();
  }

  /** Remembers the problem, so that this popup opens again in the next scene: most of the game needs a connection. */
  override onCloseBtnClk() {
    const { serverMng } = this.gameCore;
    this.closeUI();
    if (serverMng) serverMng.connectionProblemCache = this.#type;
  }

  override onBlackBgTouchEnd(touch: Touch) {
    touch.stop();
  }

  override onBackButtonClk() {}
}
