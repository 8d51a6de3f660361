import { CURRENCY_KIND } from '#core/GameCore';
import type { Pack } from '#core/money/packs';
import { Command } from '#data/Command';
import { GameData } from '#data/GameData';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { TextButton } from '#framework/pieces/buttons';
import type { Money } from '#framework/pieces/money';
import { BaseUI } from '#framework/ui/BaseUI';
import { ITarvel } from '#network/ITarvel';
import { GameUtils } from '#framework/util/GameUtils';

/**
 * Offers tokens, some of them free, to a player who cannot pay for the next game against the computer. The table waits
 * until the player has enough tokens or leaves.
 */
export class TokensNotEnough extends BaseUI {
  static override readonly className: string = 'TokensNotEnough';

  override canClose = false;
  balance!: Money;
  /** Sells the smallest pack of tokens. Hidden until its price is known. */
  offer!: Node;
  countLabel!: Label;
  button!: TextButton;
  #pack: Pack | null = null;

  override setInitData(pack?: Pack) {
    if (!pack) return;
    this.#pack = pack;
    this.offer.active = true;
    this.countLabel.string = GameUtils.formatNumber(Number(pack.count));
    this.button.label.string = pack.price;
  }

  override initComplete() {
    super.initComplete();
    this.gameCore.gameMng.balances.showBalance(CURRENCY_KIND.TOKENS, this.balance);
    this.gameCore.uiMng.addListener(Command.UI_CMD_CLOSE_TOKENS_NOT_ENOUGH, this, () => this.closeUI());
  }

  onBuyClk() {
    if (this.#pack) this.gameCore.gameMng.buyTokenItem(this.#pack, GameData.PRE_BUY_P_STORE_ROOM, this);
  }

  /** Makes the bought tokens fly to the balance bar. The next game starts once they have arrived. */
  onBought() {
    this.gameCore.gameMng.balances.releaseGains(this, this.button.node.convertToScene());
    this.closeUI();
  }

  /** Leaves the table. The back key does the same. */
  override onBackButtonClk() {
    const { gameMng, dataAnalysisMng } = this.gameCore;
    if (!ITarvel.getCurPlayer()?.isOffline) dataAnalysisMng.sendData('BacktoLobby_Training');
    this.closeUI();
    gameMng.leaveRoom();
  }
}
