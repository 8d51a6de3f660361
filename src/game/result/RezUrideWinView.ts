import { performWithDelay } from '#engine/actions';
import type { RezUrideBalloonGameBtn } from '#events/EventGameBtn';
import { GameUtils } from '#framework/util/GameUtils';
import { RezUrideGameEndView, type GameEndData } from './RezUrideGameEndView';

/** The player has won the game. */
export class RezUrideWinView extends RezUrideGameEndView {
  static override readonly className: string = 'RezUrideWinView';

  /** Its meter fills before the player's eyes. Games of a tournament have none. */
  balloon: RezUrideBalloonGameBtn | null = null;

  protected override showResult({ result, players, isRivalGone }: GameEndData) {
    const won = result.win ?? 0;
    const { mine, his } = players;
    this.write(
      isRivalGone ? 'Your rival has left the table. You win!' : `${mine.score} : ${his.score}`,
      `+${GameUtils.formatNumberWithRules(won)}`,
    );
    // It rolls in with the portrait, on the place that the whole amount takes.
    const { amountLabel } = this;
    Object.assign(amountLabel, { format: '+{0}', rollTime: 0.6 });
    amountLabel.initNumber(0);
    performWithDelay(amountLabel.node, 0.5, () => (amountLabel.endNumber = won));
    this.showGains(result);
    const { balloon } = this;
    if (balloon) balloon.node.parent!.active = balloon.initBtnUIWithOldScore(result);
  }

  override initComplete() {
    super.initComplete();
    const { gameMng, instantGameANMMng } = this.gameCore;
    gameMng.wonGame = true;
    gameMng.playAudioEffect('win');
    performWithDelay(this.node, 1.65, () => void instantGameANMMng?.showInterstitialAd());
  }
}
