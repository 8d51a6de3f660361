import { CURRENCY_KIND } from '#core/GameCore';
import { Command } from '#data/Command';
import { GIN_RUMMY_OFFLINE_CONFIG } from '#data/VornixConfig';
import { BaseUI } from '#framework/ui/BaseUI';
import { TrainingBook } from '#game/offline/TrainingBook';
import { ITarvel } from '#network/ITarvel';

const { VIDEO_BONUS } = GIN_RUMMY_OFFLINE_CONFIG;

/** Who cannot pay for the next game gets the tokens for it. The table waits until he has taken them or leaves. */
export class TokensNotEnough extends BaseUI {
  static override readonly className: string = 'TokensNotEnough';

  override canClose = false;

  override initComplete() {
    super.initComplete();
    this.gameCore.uiMng.addListener(Command.UI_CMD_CLOSE_TOKENS_NOT_ENOUGH, this, () => this.closeUI());
  }

  onBtnCollectClicked() {
    const profile = ITarvel.getCurPlayer()?.trProfile;
    if (this.isClosed || !profile) return;
    // A second tap brings nothing.
    this.closeUI();
    new TrainingBook(profile).add('nTokens', VIDEO_BONUS);
    // The next game begins when they have landed.
    const change = { final: profile.nTokens, change: VIDEO_BONUS };
    this.gameCore.gameMng.playChipsFly(change, CURRENCY_KIND.TOKENS, { x: 0, y: 0 });
  }

  /** Also the back key. */
  override onBackButtonClk() {
    const { gameMng, dataAnalysisMng } = this.gameCore;
    if (!ITarvel.getCurPlayer()?.isOffline) dataAnalysisMng.sendData('BacktoLobby_Training');
    this.closeUI();
    gameMng.leaveRoom();
  }
}
