import { CURRENCY_KIND, type GameCore } from '#core/GameCore';
import type { Component, ComponentClass } from '#engine/component';
import type { Node } from '#engine/node';
import { Alert } from '#framework/ui/Alert';
import { ChipsFlyEffect } from '#game/popups/ChipsFlyEffect';
import { RezUrideLeaveTableTip } from '#game/popups/RezUrideLeaveTableTip';
import { RezUrideTrainingPlayerInfo } from '#game/popups/RezUrideTrainingPlayerInfo';
import { TarvelUser } from '#model/TarvelUser';

/** Fills the view of a prefab as whoever opens it in the game would. */
function sample<V extends Component>(View: ComponentClass<V>, fill: (view: V) => void) {
  return (node: Node) => fill(node.getComponent(View)!);
}

/** Prefabs without a sample show as they are built. */
export const samples: Record<string, (node: Node) => void> = {
  'Prefabs/Popup/Alert/Alert': sample(Alert, (alert) =>
    alert.updateUI('Do you want to leave the table?', 'Leave?', 2, null, null, 'Leave', 'Stay'),
  ),
  'Prefabs/Popup/RezUride/RezUrideLeaveTableTip': sample(RezUrideLeaveTableTip, (tip) => tip.showStake(1)),
  'Prefabs/Popup/RezUride/RezUrideLeaveOfflineTip': sample(RezUrideLeaveTableTip, (tip) => tip.showStake(2)),
  'Prefabs/Popup/RezUride/RezUrideTrainingPlayerInfo': sample(RezUrideTrainingPlayerInfo, (info) => {
    const player = new TarvelUser();
    Object.assign(player.trProfile, {
      strTRName: 'Robin',
      nTokens: 12_800,
      trainingHandsNum: 27,
      trainingHandsWin: 15,
      trainingGinNum: 12,
      trainingKnockNum: 30,
      trainingUndercutNum: 4,
    });
    info.show(player);
  }),
  'Prefabs/Popup/Effect/ChipsFlyEffect': sample(ChipsFlyEffect, (effect) => {
    effect.setInitData({
      change: { final: 3000, change: 2000 },
      kind: CURRENCY_KIND.TOKENS,
      from: { x: 0, y: -60 },
    });
    // It stays when the coins have landed.
    const hub = { gameMng: { playAudioEffect() {} }, uiMng: { dispatch() {}, uiLoaded() {} } };
    effect.gameCore = hub as unknown as GameCore;
    effect.closeUI = () => {};
  }),
};
