import type { Label } from '#engine/label';
import { GameUtils } from '#framework/util/GameUtils';
import type { TarvelUser } from '#model/TarvelUser';
import { ITarvel } from '#network/ITarvel';
import { PlayerInfo } from './PlayerInfo';

/** Popup with the player's tokens and their statistics from games against the computer. */
export class RezUrideTrainingPlayerInfo extends PlayerInfo {
  static override readonly className: string = 'RezUrideTrainingPlayerInfo';

  lblTokens!: Label;

  override initComplete() {
    super.initComplete();
    const player = ITarvel.getCurPlayer();
    if (player) this.show(player);
  }

  show(player: TarvelUser) {
    const { trProfile } = player;
    this.showPlayer(player, {
      gamesPlayed: trProfile.trainingHandsNum,
      gamesWon: trProfile.trainingHandsWin,
      gins: trProfile.trainingGinNum,
      knocks: trProfile.trainingKnockNum,
      undercuts: trProfile.trainingUndercutNum,
    });
    this.lblTokens.string = GameUtils.formatNumberWithRules(trProfile.nTokens);
  }
}
