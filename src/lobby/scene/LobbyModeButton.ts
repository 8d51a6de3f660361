import { BaseComponent } from '#framework/ui/RootComponent';
import { hasGames } from './hasGames';

/** Of a server that has not told its levels. */
const LOWEST = { roomlv: 1, betmin: 0, rtp: 0.9 };

/** Plays at once, for what the player's coins allow. */
export class LobbyModeButton extends BaseComponent {
  static override readonly className: string = 'LobbyModeButton';

  onButtonClk() {
    const { gameCore } = this;
    const { uiMng, gameMng, userMng, dataAnalysisMng } = gameCore;
    // A game that goes on comes first.
    if (uiMng.isEnterScene || gameMng.openGameScene() || !hasGames(gameCore)) return;
    const { tables } = gameMng;
    const isTold = Object.keys(tables.ginRoomLevelConfig).length > 0;
    const level = isTold ? tables.getQuickGameConfig() : LOWEST;
    if (!level) {
      const lowest = tables.getGinGameConfig(1, 1);
      if (lowest) gameMng.hasEnoughChips2(lowest.minchips);
      return;
    }
    const { roomlv, betmin, rtp } = level;
    if (!gameMng.hasEnoughChips2(betmin)) return;
    userMng?.playRezUride(1, 1, false, 0, 0, roomlv, rtp);
    dataAnalysisMng.sendData('QuickStart_Lobby', `Room_level:${roomlv}`);
  }
}
