import type { FacebookIcon } from '#core/faces/FacebookIcon';
import type { Money } from '#framework/pieces/money';
import { text } from '#framework/pieces/text';
import { RezUrideGameEndView, type GameEndData } from './RezUrideGameEndView';

/** The player has lost the game. */
export class RezUrideLoseView extends RezUrideGameEndView {
  static override readonly className: string = 'RezUrideLoseView';

  rivalPortrait!: FacebookIcon;
  rivalBalance!: Money;

  override setInitData(data: GameEndData) {
    const { user } = data.players.his;
    this.rivalPortrait.initWithTarvelUser(user);
    // The computer has none.
    this.rivalBalance.node.parent!.active = !data.isOffline && user !== null;
    this.rivalBalance.amount = user?.nChips ?? 0;
    super.setInitData(data);
  }

  protected override showResult({ result, players, balance, coinsLost }: GameEndData) {
    const { mine, his } = players;
    this.writeRibbon(`${his.name} wins ${his.score} : ${mine.score}`);
    if (coinsLost) this.prize?.showLost(coinsLost);
    else this.prize?.showBalance(balance);
    this.showGains(result);
    if (!this.gainRow.children.length) this.gainRow.add(text('Wish you better luck next time!', 'name'));
  }

  override initComplete() {
    super.initComplete();
    this.gameCore.gameMng.playAudioEffect('lose');
  }
}
