import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Money } from '#framework/pieces/money';
import type { Side } from './loserHeads';
import { shortNameOf } from './ResultPlayers';
import { RezUrideGameEndView, type GameEndData } from './RezUrideGameEndView';

const WISH = 'Wish you better luck next time!';
const BELOW_PLATE = -147;

/** The player has lost the game. */
export class RezUrideLoseView extends RezUrideGameEndView {
  static override readonly className: string = 'RezUrideLoseView';

  mine!: Side;
  his!: Side;
  /** What the game has cost. Games of a tournament are played for points. */
  lost: Money | null = null;
  lostPlate: Node | null = null;
  consolation: Label | null = null;
  /** Behind the consolation, where nothing else stands. */
  wordsPlate: Node | null = null;

  override setInitData(data: GameEndData) {
    const { players, balance, isOffline } = data;
    const { mine, his } = players;
    this.his.portrait.initWithTarvelUser(his.user);
    this.his.balance.amount = his.user?.nChips ?? 0;
    this.mine.balance.amount = balance;
    this.mine.nameLabel.string = shortNameOf(mine);
    this.his.nameLabel.string = shortNameOf(his);
    if (isOffline) this.mine.balance.currency = this.his.balance.currency = 'token';
    super.setInitData(data);
  }

  protected override showResult({ result, players, coinsLost, isOffline }: GameEndData) {
    const { mine, his } = players;
    this.writeRibbon(`${his.name} wins ${his.score} : ${mine.score}`);
    this.#showLost(coinsLost ?? 0);
    // Whoever was asked to pay, or plays for nothing, is consoled in fewer words.
    const isShort = isOffline || coinsLost !== undefined;
    if (this.consolation) this.consolation.string = isShort ? WISH : `Oh, that didn't go well. ${WISH}`;
    this.showGains(result);
  }

  #showLost(coins: number) {
    const { lost, lostPlate, consolation } = this;
    if (!lost || !lostPlate || !consolation) return;
    lost.amount = coins;
    lostPlate.active = coins > 0;
    if (coins) consolation.node.y = BELOW_PLATE;
    if (this.wordsPlate) this.wordsPlate.active = !coins;
  }

  override initComplete() {
    super.initComplete();
    this.gameCore.gameMng.playAudioEffect('lose');
  }
}
