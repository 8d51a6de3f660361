import { CURRENCY_KIND, type GameCore } from '#core/GameCore';
import type { Component, ComponentClass } from '#engine/component';
import type { Node } from '#engine/node';
import { Toggle } from '#engine/toggle';
import { Alert } from '#framework/ui/Alert';
import { Loading, LoadingBg } from '#framework/ui/loading';
import { ChipsFlyEffect } from '#game/popups/ChipsFlyEffect';
import { GuideTipPopup } from '#game/popups/GuideTipPopup';
import { RezUrideInGamePlayerInfo } from '#game/popups/RezUrideInGamePlayerInfo';
import { RezUrideLeaveTableTip } from '#game/popups/RezUrideLeaveTableTip';
import { RezUrideTrainingPlayerInfo } from '#game/popups/RezUrideTrainingPlayerInfo';
import { RezUrideLoseView } from '#game/result/RezUrideLoseView';
import { RezUrideResultView } from '#game/result/RezUrideResultView';
import { RezUrideWinView } from '#game/result/RezUrideWinView';
import { RezUrideResultCardsView } from '#game/result/RezUrideResultCardsView';
import { RezUrideSettingView } from '#game/popups/RezUrideSettingView';
import { TarvelUser } from '#model/TarvelUser';
import { gains, games, rounds } from './results';
import { showEffects, showGin, showKnock } from './reveal';

/** Fills the view of a prefab as whoever opens it in the game would. */
function sample<V extends Component>(View: ComponentClass<V>, fill: (view: V) => void) {
  return (node: Node) => fill(node.getComponent(View)!);
}

/** Prefabs without a sample show as they are built. */
export const samples: Record<string, (node: Node) => void> = {
  'Prefabs/Loading/Loading': sample(Loading, (loading) => loading.onProgress(64, 100)),
  'Prefabs/Loading/LoadingBg': sample(LoadingBg, (cover) => cover.drawCurtain()),
  'Prefabs/Popup/Alert/Alert': sample(Alert, (alert) =>
    alert.updateUI('Do you want to leave the table?', 'Leave?', 2, null, null, 'Leave', 'Stay'),
  ),
  'Prefabs/Popup/RezUride/RezUrideLeaveTableTip': sample(RezUrideLeaveTableTip, (tip) => tip.showStake(1)),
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
  'Prefabs/Popup/RezUride/RezUrideInGamePlayerInfo': sample(RezUrideInGamePlayerInfo, (info) => {
    const rival = new TarvelUser();
    Object.assign(rival.trProfile, {
      strTRID: '204817',
      strTRName: 'Amara',
      strIconID: '103',
      nChips: 128_450,
      nGems: 36,
      nLevel: 27,
      vip: 3,
      handsNum: 1_284,
      handsWin: 702,
      ginNum: 310,
      knockNum: 392,
      undercutNum: 58,
      maxWin: 250_000,
      giftReceived: 41,
      collectionCompleted: 6,
      createDate: 1_614_900_000,
    });
    info.show(rival);
  }),
  'Prefabs/Popup/RezUride/RezUrideSettingView': sample(RezUrideSettingView, (view) => {
    view.soundToggle.isChecked = view.vibrationToggle.isChecked = true;
    view.labelVersion.string = 'V: 1.0.4';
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
  'Prefabs/Popup/RezUride/RezUrideResultView': sample(RezUrideResultView, (view) =>
    view.setInitData(rounds.knock),
  ),
  'Prefabs/Popup/RezUride/RezUrideResultView (gin)': sample(RezUrideResultView, (view) =>
    view.setInitData(rounds.gin),
  ),
  'Prefabs/Popup/RezUride/RezUrideResultView (tie)': sample(RezUrideResultView, (view) =>
    view.setInitData(rounds.tie),
  ),
  'Prefabs/Popup/RezUride/RezUrideResultView (score)': sample(RezUrideResultView, (view) => {
    view.setInitData(rounds.knock);
    view.tabs.getComponentsBelow(Toggle)[1]!.select();
  }),
  'Prefabs/Popup/RezUride/RezUrideResultQuickGinView': sample(RezUrideResultView, (view) =>
    view.setInitData(rounds.paid),
  ),
  'Prefabs/Popup/RezUride/RezUrideWinView': sample(RezUrideWinView, (view) => {
    view.setInitData(games.won);
    view.fillGainRow(gains);
  }),
  'Prefabs/Popup/RezUride/RezUrideWinView (rival gone)': sample(RezUrideWinView, (view) =>
    view.setInitData(games.rivalGone),
  ),
  'Prefabs/Popup/RezUride/RezUrideLoseView': sample(RezUrideLoseView, (view) => view.setInitData(games.lost)),
  'Prefabs/Popup/RezUride/RezUrideLoseQuickGinView': sample(RezUrideLoseView, (view) =>
    view.setInitData(games.lostCoins),
  ),
  'Prefabs/Popup/RezUride/RezUrideLoseOfflineView': sample(RezUrideLoseView, (view) =>
    view.setInitData(games.lostOffline),
  ),
  'Prefabs/Popup/RezUride/RezUrideResultCardsView': sample(RezUrideResultCardsView, showKnock),
  'Prefabs/Popup/RezUride/RezUrideResultCardsView (gin)': sample(RezUrideResultCardsView, showGin),
  'Prefabs/Popup/RezUride/RezUrideResultCardsView (all effects)': sample(
    RezUrideResultCardsView,
    showEffects,
  ),
  'Prefabs/RummyScene/Guide/GuideTipPopup_2': sample(GuideTipPopup, (tip) =>
    tip.setContent(
      "You've unlocked Auto Sort for 12 days! Your cards will be automatically sorted to minimum deadwood count.",
    ),
  ),
};
