import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { GameCore } from '#core/GameCore';
import { GameManager } from '#core/GameManager';
import { UIInfo } from '#data/UIInfo';
import { GIN_ROOM_TYPE } from '#data/VornixConfig';
import { screen } from '#engine/screen';
import { LocalStorage } from '#framework/util/LocalStorage';
import { TestTable } from '#testing/TestTable';
import { ITarvel } from '#network/ITarvel';
import { currentLobby } from './currentLobby';

let t: TestTable;
let hub: GameCore;

beforeEach(async () => {
  t = new TestTable();
  hub = await t.openLobby();
  t.sent.length = 0;
});

afterEach(async () => {
  await t.close();
  screen.fit(1136, 640);
});

it('stays covered on the way back to a game, and asks each time how all stands', async () => {
  const play = vi.spyOn(GameManager.prototype, 'playAudioBg');
  hub = await t.openLobby(() => t.join());
  await vi.waitFor(() => expect(hub.uiMng.isInGame).toBe(true));
  expect([play.mock.calls.length, t.commands.includes('getZoneMessage')]).toEqual([0, true]);
  t.say('getZoneMessage', {});
  t.sent.length = 0;
  hub.uiMng.openUI(UIInfo.LOBBY_SCENE);
  await vi.waitFor(() => expect(t.commands).toEqual(expect.arrayContaining(['getZoneMessage', 'getAllAct'])));
  expect(play).not.toHaveBeenCalled();
});

it.each(['onTrainingBtnClick', 'onGuideBtnClick'] as const)('%s leads to a table and back', async (play) => {
  hub.gameMng.roomType = GIN_ROOM_TYPE.TOURNAMENT;
  currentLobby()![play]();
  await t.load();
  expect([hub.uiMng.isInGame, ITarvel.isOfflineMode()]).toEqual([true, true]);
  hub.gameMng.leaveRoom();
  await t.load();
  t.run(0.5);
  expect([hub.uiMng.isInLobby, ITarvel.isOfflineMode(), hub.uiMng.hasPopupOpen()]).toEqual([
    true,
    false,
    false,
  ]);
  expect(LocalStorage.getNumber(LocalStorage.keys.CURRENT_LOBBY_TYPE)).toBe(-1);
});

it.each([
  [667, 375],
  [780, 360],
])('nothing of the events stays in view at %d x %d when the lobby makes room', async (...size) => {
  screen.fit(...size);
  await t.openLobby();
  t.run(1);
  const lobby = currentLobby()!;
  const { node } = lobby.events.list;
  expect(node.toScene(node.left).x).toBeLessThan(screen.width / 2);
  lobby.hideLobbyUIAnimation();
  t.run(1);
  expect(node.toScene(node.left).x).toBeGreaterThanOrEqual(screen.width / 2);
});
