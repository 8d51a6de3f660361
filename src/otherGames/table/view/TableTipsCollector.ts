import { call, delay, runAction, scaleTo } from '#engine/actions';
import { backOut } from '#engine/easing';
import type { Label } from '#engine/label';
import { LanguageData } from '#framework/util/LanguageData';
import { LogUtil } from '#framework/util/LogUtil';
import { BaseComponent } from '#framework/ui/RootComponent';
import { flyCoins } from './coins';
import { DEALER_POSITION, SEAT_POSITIONS } from './flights';

const THANKS = [
  'label_text.dealer_tip_message1',
  'label_text.dealer_tip_message2',
  'label_text.dealer_tip_message3',
  'label_text.dealer_tip_message4',
] as const;
const THANKS_SECONDS = 2;

/** Animates a tip flying to the dealer, who then says thank you. */
export class TableTipsCollector extends BaseComponent {
  static override readonly className: string = 'TableTipsCollector';

  /** Text in the dealer's speech bubble. */
  lblText!: Label;

  collectTips(seatId: number, amount: number) {
    LogUtil.debug('TableTipsCollector', `Dealer Collect Tips Of Seat ${seatId}`);
    this.gameCore.gameMng.playAudioEffect('tip');
    flyCoins(this.node, amount, SEAT_POSITIONS[seatId]!, DEALER_POSITION, () => this.#showThanks());
  }

  #showThanks() {
    const bubble = this.lblText.node.parent!;
    this.lblText.string = LanguageData.t(THANKS[Math.floor(Math.random() * THANKS.length)]!);
    bubble.active = true;
    bubble.scale = 0.01;
    runAction(
      bubble,
      scaleTo(0.2, 1, 1, backOut),
      delay(THANKS_SECONDS),
      scaleTo(0.15, 0.01),
      call(() => (bubble.active = false)),
    );
  }
}
