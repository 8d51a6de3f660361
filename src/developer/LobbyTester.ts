import { UIInfo } from '#data/UIInfo';
import { ITarvel } from '#network/ITarvel';
import { ISmartFox } from '#network/ISmartFox';
import { TestPanel } from './TestPanel';

/** Developer buttons that disrupt the connection in the lobby and at a table. */
export class LobbyTester extends TestPanel {
  static override readonly className: string = 'LobbyTester';

  protected override readonly tests = {
    'Kill Connection': () => this.onBtnKillConnectionClicked(),
    'Cut Net': () => this.onReconnectTestCut(),
    Reconnect: () => this.onReconnectTest(),
  };

  onBtnKillConnectionClicked() {
    ISmartFox.disconnect();
  }

  /** Simulates a dead connection: messages are neither sent nor received. */
  onReconnectTestCut() {
    ITarvel.gameCore?.uiMng.openUI(UIInfo.RECONNECTING);
    ITarvel.StopMsg = true;
  }

  onReconnectTest() {
    ITarvel.StopMsg = false;
    ITarvel.onMsgReceived('ConnectionResume', {});
  }
}
