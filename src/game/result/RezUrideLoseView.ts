import type { FacebookIcon } from '#core/faces/FacebookIcon';
import { text } from '#framework/pieces/text';
import { GameUtils } from '#framework/util/GameUtils';
import { RezUrideGameEndView, type GameEndData } from './RezUrideGameEndView';

/** The player has lost the game. */
export class RezUrideLoseView extends RezUrideGameEndView {
  static override readonly className: string = 'RezUrideLoseView';

  rivalPortrait!: FacebookIcon;

  override setInitData(data: GameEndData) {
    this.rivalPortrait.initWithTarvelUser(data.players.his.user);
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
