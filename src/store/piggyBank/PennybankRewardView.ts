import { CURRENCY_KIND } from '#core/GameCore';
import { call, delay, fadeOut, runAction, scaleTo } from '#engine/actions';
import { backOut, quadIn } from '#engine/easing';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Skeleton } from '#engine/skeleton/skeleton';
import type { TextButton } from '#framework/pieces/buttons';
import { BaseUI } from '#framework/ui/BaseUI';
import { GameUtils } from '#framework/util/GameUtils';
import { ITarvel } from '#network/ITarvel';

/** Until the shards have flown. */
const CRASH = 1;
const FLIGHT = 0.8;

/** The pig breaks, and what was in it flies to the player's coins. */
export class PennybankRewardView extends BaseUI {
  static override readonly className: string = 'PennybankRewardView';

  chipsLabel!: Label;
  /** The amount with its coin. */
  amount!: Node;
  spine!: Skeleton;
  collectBtn!: TextButton;
  #coins = 0;
  #isFlying = false;

  /** The pig is broken where it has stood. */
  override get movesItself() {
    return true;
  }

  override initComplete() {
    super.initComplete();
    this.gameCore.gameMng.playAudioEffect('pennybank_break');
    this.spine.play('zhu_big_sui');
    this.spine.queue('zhu_big_sui_1', true);
    for (const node of [this.amount, this.collectBtn.node]) {
      node.setScale(0);
      runAction(node, delay(CRASH), scaleTo(0.15, 1, 1, backOut));
    }
  }

  setChips(coins: number) {
    this.#coins = coins;
    this.chipsLabel.string = GameUtils.formatNumber(coins);
  }

  onClaimBtnClk() {
    this.closeUI();
  }

  /** The first time the coins fly home; a second tap need not wait for the end of that. */
  override closeUI(isSoundOn = true) {
    if (this.isClosed) return;
    if (this.#isFlying) {
      super.closeUI(isSoundOn);
      return;
    }
    this.#isFlying = true;
    const final = ITarvel.getCurPlayer()?.trProfile.nChips ?? 0;
    const from = this.amount.toScene();
    this.gameCore.gameMng.playChipsFly({ final, change: this.#coins }, CURRENCY_KIND.COINS, from);
    for (const { node } of [this.spine, this.collectBtn]) runAction(node, scaleTo(0.4, 0, 0, quadIn));
    runAction(this.amount, delay(0.4), scaleTo(0.2, 0));
    runAction(this.blackBg!, delay(0.4), fadeOut(FLIGHT - 0.4));
    runAction(
      this.node,
      delay(FLIGHT),
      call(() => this.closeUI(false)),
    );
  }
}
