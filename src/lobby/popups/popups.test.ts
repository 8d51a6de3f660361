import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { GameCore } from '#core/GameCore';
import { UIInfo } from '#data/UIInfo';
import { TestTable } from '#testing/TestTable';
import { HAS_RATED, type Rate } from './Rate';

let t: TestTable;
let hub: GameCore;

beforeEach(async () => {
  t = new TestTable();
  hub = await t.openLobby();
});

afterEach(() => t.close());

async function askToRate() {
  hub.lobbyWorkFlow.stopFlows = false;
  hub.lobbyWorkFlow.addPushViewWorkflow(UIInfo.RATE);
  hub.lobbyWorkFlow.update(0.02);
  await t.load();
  // It is ready now.
  hub.lobbyWorkFlow.update(0.02);
  await t.load();
  return hub.uiMng.getUIByUIKey(UIInfo.RATE) as Rate;
}

it('asks for a rating until the player has been to the store, and what waits goes on', async () => {
  const openMarket = vi.spyOn(hub.gameMng, 'openMarket').mockReturnValue();
  const isDone = () => [hub.initPopupMng.rateUsComplete, hub.lobbyWorkFlow.GetFlowByUIInfo(UIInfo.RATE)];
  (await askToRate()).onBackButtonClk();
  hub.lobbyWorkFlow.update(0.02);
  expect([t.stored.get(HAS_RATED), openMarket.mock.calls.length, isDone()]).toEqual([
    undefined,
    0,
    [true, null],
  ]);
  (await askToRate()).onRateBtnClk();
  expect([t.stored.get(HAS_RATED), openMarket.mock.calls.length]).toEqual(['1', 1]);
  expect(hub.uiMng.hasPopupOpen()).toBe(false);
});
