import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { UIInfo } from '#data/UIInfo';
import { preloadScene, scenes } from '#engine/scenes';
import { Alert } from '#framework/ui/Alert';
import { LanguageData } from '#framework/util/LanguageData';
import { LocalStorage } from '#framework/util/LocalStorage';
import { TestTable } from '#game/table/TestTable';
import { user } from '#model/TestLogin';
import { ISmartFox } from '#network/ISmartFox';
import { ITarvel } from '#network/ITarvel';
import type { TestTransport } from '#network/TestTransport';
import type { GuestLoginRemind } from '../start/GuestLoginRemind';
import type { LoginScene } from '../start/LoginScene';

vi.mock('#network/ISmartFox', async () => {
  const { TestTransport } = await import('#network/TestTransport');
  return { ISmartFox: new TestTransport() };
});

const server = ISmartFox as TestTransport;
const { SHOWED_GUEST_REMIND } = LocalStorage.keys;

let t: TestTable;
let scene: LoginScene;

beforeEach(async () => {
  t = new TestTable();
  vi.mocked(ITarvel.sendMsg).mockRestore();
  vi.mocked(ITarvel.connect).mockRestore();
  server.isOpen = false;
  server.sent.length = server.calls.length = 0;
  const node = scenes.show(await preloadScene(UIInfo.LOGIN_SCENE.name));
  scene = node.getComponentByName(UIInfo.LOGIN_SCENE.name) as LoginScene;
  await t.load();
});

afterEach(() => t.close());

const commands = () => server.sent.map(({ command }) => command);
const connections = () => server.calls.filter((call) => call.startsWith('connect ')).length;
const alerts = () => scenes.current!.getComponentsBelow(Alert).map(({ contentLabel }) => contentLabel.string);
const buttons = () =>
  [scene.fbLoginBtnNode, scene.guestLoginBtnNode, scene.offlineBtnNode].map(
    ({ interactable }) => interactable,
  );

function say(...event: Parameters<TestTransport['say']>) {
  server.say(...event);
  ITarvel.update();
}

function answerConnect(success = true) {
  server.isOpen = success;
  say('Connect', { success });
}

/** The server takes whoever comes. */
function letIn() {
  const me = user({ n: 'Ann%20Lee', i: '3', cp: 1000, dia: 20 });
  say('Login', { ...server.event('Login', { isbind: false, isnew: false }), user: me });
  say('UserUpdate', { user: me, changedVars: ['n', 'i', 'cp', 'dia'] });
  say('logined', {});
}

it('a guest hears once what an account is good for, and then he is in the lobby', async () => {
  const open = vi.spyOn(scene.gameCore.uiMng, 'openUI');
  scene.onBtnGuestLoginClicked();
  await t.load();
  expect(commands()).toEqual([]);
  const remind = scene.gameCore.uiMng.getUIByUIKey(UIInfo.GUEST_LOGIN_REMIND) as GuestLoginRemind;
  remind.onGuestBtnClk();
  expect(buttons()).toEqual([false, false, false]);
  answerConnect();
  letIn();
  expect(commands()).toEqual(['login', 'editusereffect']);
  expect(open).toHaveBeenLastCalledWith(UIInfo.LOBBY_SCENE, null, true);
  const { userMng, gameMng } = scene.gameCore;
  expect([userMng?.myself?.nChips, gameMng.logined]).toEqual([1000, true]);
});

it('tries a server that does not answer again, and then gives the buttons back', async () => {
  LocalStorage.saveLocalData(SHOWED_GUEST_REMIND, true);
  scene.onBtnGuestLoginClicked();
  for (let tries = 1; tries <= 11; tries++) {
    expect([connections(), buttons()[0]]).toEqual([tries, false]);
    answerConnect(false);
    t.run(1);
  }
  await t.load();
  expect([connections(), buttons(), alerts()]).toEqual([
    11,
    [true, true, true],
    [LanguageData.t('label_text.connection_lost_desc')],
  ]);
  scene.onBtnGuestLoginClicked();
  expect(connections()).toBe(12);
});

it.each([
  [
    'a refusal that the server explains',
    () => say('LoginError', { errorCode: 28, errorMessage: 'Full' }),
    ['Full'],
  ],
  ['any other refusal', () => say('LoginError', { errorCode: 6, errorMessage: 'No' }), []],
])(
  'gives the buttons back after %s, and the next login goes out on the same line',
  async (_, refuse, told) => {
    LocalStorage.saveLocalData(SHOWED_GUEST_REMIND, true);
    scene.onBtnFBLoginClicked();
    await vi.waitFor(() => expect(connections()).toBe(1));
    answerConnect();
    refuse();
    await t.load();
    expect([buttons(), alerts()]).toEqual([[true, true, true], told]);
    scene.onBtnGuestLoginClicked();
    expect([connections(), commands()]).toEqual([1, ['login', 'login']]);
  },
);

it('connects anew when a login has no answer, or when the line closes for the logout before it', () => {
  LocalStorage.saveLocalData(SHOWED_GUEST_REMIND, true);
  scene.onBtnGuestLoginClicked();
  answerConnect();
  t.run(11);
  expect(connections()).toBe(2);
  answerConnect();
  say('ConnectionLost', { reason: 'manual' });
  expect(connections()).toBe(3);
  answerConnect();
  letIn();
  t.run(20);
  expect(connections()).toBe(3);
});
