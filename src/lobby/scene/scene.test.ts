import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { GameCore } from '#core/GameCore';
import { Command } from '#data/Command';
import { UIInfo } from '#data/UIInfo';
import { preloadScene, scenes } from '#engine/scenes';
import { TestTable } from '#game/table/TestTable';
import { ITarvel } from '#network/ITarvel';
import type { RezUrideLobbyScene } from '../RezUrideLobbyScene';

let t: TestTable;
let hub: GameCore;
let lobby: RezUrideLobbyScene;

beforeEach(async () => {
  t = new TestTable();
  hub = await t.openLobby();
  lobby = scenes.current!.getComponentByName(UIInfo.LOBBY_SCENE.name) as RezUrideLobbyScene;
  t.run(0.3);
  t.sent.length = 0;
});

afterEach(async () => {
  await preloadScene(UIInfo.GIN_RUMMY_SCENE.name);
  await t.close();
});

it('makes room for a view, and comes back after it or when it does not open', async () => {
  const { leftPanel } = lobby;
  const place = leftPanel.x;
  lobby.onBtnClassicClk();
  await t.load();
  t.run(0.3);
  expect(leftPanel.x).toBeCloseTo(place - leftPanel.width);
  hub.uiMng.dispatch(Command.UI_CMD_BACK_TO_LOBBY, true);
  t.run(0.3);
  expect(leftPanel.x).toBeCloseTo(place);

  const holder = { onFailure: null as (() => void) | null };
  vi.spyOn(hub.uiMng, 'openUI').mockReturnValueOnce(holder as never);
  lobby.onBtnClassicClk();
  t.run(0.3);
  holder.onFailure!();
  t.run(0.3);
  expect(leftPanel.x).toBeCloseTo(place);
});

it('plays at once at the highest level that the coins allow, and for nothing that they do not', async () => {
  const level = (roomlv: number, betmin: number, minchips: number) => ({
    ...{ gtype: 1, rtype: 1, roomlv, betmin, betmax: 10 * betmin, minchips, maxchips: -1 },
    ...{ rtp: 0.9, maxplayers: 2, ginbonus: 25, undercutbonus: 25 },
  });
  t.say('rezuridelevels', { leves: [level(1, 500, 0), level(2, 1000, 20_000)] });
  const profile = ITarvel.getCurPlayer()!.trProfile;
  profile.nChips = 499;
  lobby.playNow.onButtonClk();
  expect(t.commands).toEqual([]);
  profile.nChips = 20_000;
  lobby.playNow.onButtonClk();
  await t.load();
  expect(t.sent).toEqual([
    { command: 'ginmatch', data: { gtype: 1, rtype: 1, manual: false, score: 0, bet: 0, roomLv: 2 } },
  ]);
});
