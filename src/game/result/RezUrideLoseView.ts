import type { FacebookIcon } from '#core/faces/FacebookIcon';
import type { Money } from '#framework/pieces/money';
import { text } from '#framework/pieces/text';
import { GameUtils } from '#framework/util/GameUtils';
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
    const ribbon = `${his.name} wins ${his.score} : ${mine.score}`;
    if (coinsLost) this.write(ribbon, `−${GameUtils.formatNumberWithRules(coinsLost)}`);
    else {
      this.write(ribbon, GameUtils.formatNumberWithRules(balance));
      const { node } = this.amountLabel;
      node.y = 9;
      node.add(text('Your balance', 'second', { x: node.width / 2, y: -30 }));
    }
    this.showGains(result);
    if (!this.gainRow.children.length) this.gainRow.add(text('Wish you better luck next time!', 'name'));
  }

  override initComplete() {
    super.initComplete();
    this.gameCore.gameMng.playAudioEffect('lose');
  }
}
