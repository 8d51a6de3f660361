import type { Label } from '#engine/label';
import type { Portrait } from '#framework/pieces/portrait';
import { BaseUI } from '#framework/ui/BaseUI';
import { GameUtils } from '#framework/util/GameUtils';
import { getHeadIcon } from '#game/table/headIcon';
import type { TarvelUser } from '#model/TarvelUser';
import { ITarvel } from '#network/ITarvel';

const { formatNumber, formatNumberWithRules } = GameUtils;

/** What the player has reached against the computer. */
export class RezUrideTrainingPlayerInfo extends BaseUI {
  static override readonly className: string = 'RezUrideTrainingPlayerInfo';

  imgIcon!: Portrait;
  lblName!: Label;
  lblTokens!: Label;
  lblGamePlayed!: Label;
  lblGameWon!: Label;
  lblGinKnock!: Label;
  lblUndercut!: Label;
  lblWinRate!: Label;

  override initComplete() {
    super.initComplete();
    const player = ITarvel.getCurPlayer();
    if (player) this.show(player);
  }

  show(player: TarvelUser) {
    const { trProfile } = player;
    const { trainingHandsNum: played, trainingHandsWin: won } = trProfile;
    this.imgIcon.face = getHeadIcon(player);
    this.lblName.string = trProfile.strTRName;
    this.lblTokens.string = formatNumberWithRules(trProfile.nTokens);
    this.lblGamePlayed.string = formatNumber(played);
    this.lblGameWon.string = formatNumber(won);
    this.lblGinKnock.string = `${formatNumber(trProfile.trainingGinNum)}/${formatNumber(trProfile.trainingKnockNum)}`;
    this.lblUndercut.string = formatNumber(trProfile.trainingUndercutNum);
    this.lblWinRate.string = `${played > 0 ? Math.floor((100 * won) / played) : 0}%`;
  }
}
