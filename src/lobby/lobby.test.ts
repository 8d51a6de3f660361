import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { GameCore } from '#core/GameCore';
import { UIInfo } from '#data/UIInfo';
import { preloadScene, scenes } from '#engine/scenes';
import { ME, RIVAL, TestTable } from '#game/table/TestTable';
import { ITarvel } from '#network/ITarvel';
import type { RezUrideLobbyScene } from './RezUrideLobbyScene';
import { RezUrideMatchView } from './RezUrideMatchView';

let t: TestTable;
let hub: GameCore;

beforeEach(async () => {
  t = new TestTable();
  hub = await t.openLobby();
  t.sent.length = 0;
});

afterEach(async () => {
  // It was asked for ahead.
  await preloadScene(UIInfo.GIN_RUMMY_SCENE.name);
  await t.close();
});

const MATCH = { gtype: 1, rtype: 1, manual: false, score: 50, bet: 0, roomLv: 1 };

const lobby = () => scenes.current!.getComponentByName(UIInfo.LOBBY_SCENE.name) as RezUrideLobbyScene;
const search = () => hub.uiMng.getUIByUIKey(UIInfo.GIN_RUMMY_MATCH) as RezUrideMatchView | null;
const tapPlay = async () => {
  lobby().onBtnPlayClicked();
  await t.load();
};
const guards = () => [hub.gameMng.isMatching, hub.userMng!.isJoining];
const enter = () => t.tell('UserEnterRoom', { user: RIVAL, room: t.room });
const exit = (user = ME) => t.tell('UserExitRoom', { user, room: t.room });

it('brings the player to a table as soon as there is a rival', async () => {
  await tapPlay();
  await tapPlay();
  expect(t.sent).toEqual([{ command: 'ginmatch', data: MATCH }]);
  t.join([ME]);
  t.run(5);
  expect(t.commands).toEqual(['ginmatch']);
  enter();
  t.say('starttime', { i: 10 });
  t.run(1.1);
  expect(t.commands).toEqual(['ginmatch', 'ready']);
  t.say('ready', { i: 1 });
  expect(hub.gameMng.isMatching).toBe(true);
  t.say('ready', {});
  await t.load();
  expect([hub.uiMng.isInGame, ...guards()]).toEqual([true, false, false]);
});

describe('a search', () => {
  beforeEach(tapPlay);

  it('can be given up at any time', async () => {
    search()!.onBtnLeaveClicked();
    t.run(0.1);
    expect([t.commands, search(), guards()]).toEqual([['ginmatch', 'ginmatchcancel'], null, [false, false]]);
    await tapPlay();
    t.join();
    search()!.onBtnLeaveClicked();
    expect(t.commands.slice(-2)).toEqual(['ginmatchcancel', 'leaveroom']);
    exit();
    t.run(1);
    expect([search(), hub.uiMng.isInLobby]).toEqual([null, true]);
  });

  it('begins anew when the rival leaves before the game', () => {
    t.join();
    exit(RIVAL);
    t.run(2);
    expect(t.sent.slice(1)).toEqual([{ command: 'ginmatch', data: MATCH }]);
  });

  it.each([
    ['the server refuses it', () => t.refuse('ginmatch')],
    ['the server gives up', () => t.tell('idle', {})],
    ['the line is lost', () => t.tell('ConnectionLost', { reason: 'unknown' })],
  ])('ends when %s', (_, end) => {
    end();
    t.run(0.1);
    expect([search(), guards()]).toEqual([null, [false, false]]);
  });
});

it('lets the player try again when the search could not be shown', async () => {
  vi.spyOn(RezUrideMatchView.prototype, 'setProperty').mockImplementationOnce(() => {
    throw new Error();
  });
  await tapPlay();
  expect([t.commands, guards(), t.errors.splice(0).length]).toEqual([[], [false, false], 1]);
  await tapPlay();
  expect(t.commands).toEqual(['ginmatch']);
});

it('stays covered on the way back to a game', async () => {
  const play = vi.spyOn(hub.gameMng, 'playAudioBg');
  hub = await t.openLobby(() => t.join());
  await vi.waitFor(() => expect(hub.uiMng.isInGame).toBe(true));
  expect(play).not.toHaveBeenCalled();
});

it('leads to training and back', async () => {
  lobby().onTrainingBtnClick();
  await t.load();
  expect([hub.uiMng.isInGame, ITarvel.isTrainingMode()]).toEqual([true, true]);
  hub.gameMng.leaveRoom();
  await t.load();
  expect([hub.uiMng.isInLobby, ITarvel.isTrainingMode()]).toEqual([true, false]);
});

describe('a challenge', () => {
  const sender = { id: 22, name: 'Amara', icon: '1', facebookID: '' };
  const challenge = () =>
    t.say('sendchallenge', { match: { ...MATCH, rtype: 3, bet: 500 }, sender, matchId: 7 });

  it.each([
    ['accepted', true, () => search()!.onBtnReadyClicked()],
    ['refused', false, () => search()!.onBtnLeaveClicked()],
    ['refused when nobody answers it', false, () => t.run(10.1)],
  ])('is %s', async (_, res, answer) => {
    vi.spyOn(hub.gameMng, 'hasEnoughChips2').mockReturnValue(true);
    challenge();
    await t.load();
    answer();
    expect(t.sent[0]).toEqual({ command: 'reschallenge', data: { matchId: 7, res } });
    t.run(0.1);
    expect([!!search(), hub.gameMng.roomType]).toEqual([res, res ? 3 : 1]);
  });

  it('comes at most every 15 seconds', async () => {
    challenge();
    await t.load();
    search()!.onBtnLeaveClicked();
    t.run(1);
    challenge();
    expect(search()).toBe(null);
    t.run(14);
    challenge();
    expect(search()).not.toBe(null);
  });
});
