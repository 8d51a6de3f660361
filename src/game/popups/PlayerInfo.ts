import type { FacebookIcon } from '#core/avatars/FacebookIcon';
import type { Label } from '#engine/label';
import { BaseUI } from '#framework/ui/BaseUI';
import { GameUtils } from '#framework/util/GameUtils';
import type { TarvelUser } from '#model/TarvelUser';

const { formatName, formatNumber } = GameUtils;

const LONGEST_NAME = 20;

/** A player's results in online games or in games against the computer. */
interface GameStatistics {
  readonly gamesPlayed: number;
  readonly gamesWon: number;
  readonly gins: number;
  readonly knocks: number;
  readonly undercuts: number;
}

/** Popup that shows a player and their game statistics. */
export abstract class PlayerInfo extends BaseUI {
  static override readonly className: string = 'PlayerInfo';

  imgIcon!: FacebookIcon;
  lblName!: Label;
  lblGamePlayed!: Label;
  lblGameWon!: Label;
  lblGinKnock!: Label;
  lblUndercut!: Label;
  lblWinRate!: Label;

  protected showPlayer(
    player: TarvelUser,
    { gamesPlayed, gamesWon, gins, knocks, undercuts }: GameStatistics,
  ) {
    this.imgIcon.initWithTarvelUser(player);
    this.lblName.string = formatName(player.strTRName, LONGEST_NAME);
    this.lblGamePlayed.string = formatNumber(gamesPlayed);
    this.lblGameWon.string = formatNumber(gamesWon);
    this.lblGinKnock.string = `${formatNumber(gins)}/${formatNumber(knocks)}`;
    this.lblUndercut.string = formatNumber(undercuts);
    this.lblWinRate.string = `${gamesPlayed > 0 ? Math.floor((100 * gamesWon) / gamesPlayed) : 0}%`;
  }
}
