import { afterEach, beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { Command } from '#data/Command';
import { UIInfo, type UIInfoEntry } from '#data/UIInfo';
import { input } from '#engine/input';
import { page } from '#engine/page';
import { preloadScene, scenes } from '#engine/scenes';
import { callAndroid } from '#framework/native/callNative';
import { Alert } from '#framework/ui/Alert';
import { Base64 } from '#framework/util/Base64';
import { ME, TestTable } from '#game/table/TestTable';
import { ITarvel } from '#network/ITarvel';
import { njb } from '#platform/bridge/njb';
import { TestDevice } from '#platform/native/TestDevice';

let t: TestTable;

beforeEach(() => {
  t = new TestTable();
});

afterEach(() => {
  expect(t.errors).toEqual([]);
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

const alerts = () => scenes.current!.getComponentsBelow(Alert);

describe('coins and diamonds that change', () => {
  const COINS = Command.UI_CMD_CHIPS_CHANGE;
  const FLYING = Command.UI_CMD_CHIPS_CHANGE_FOR_FLY;
  const GEMS = Command.UI_CMD_GEMS_CHANGE;

  const tell = (cp: number, dia: number) =>
    t.tell('UserUpdate', {
      user: { ...ME, variables: { ...ME.variables, cp: { value: cp }, dia: { value: dia } } },
      changedVars: ['cp', 'dia'],
    });

  interface Change {
    where: 'lobby' | 'game';
    coins: number;
    request?: string;
    shop?: UIInfoEntry;
    shown: [event: string, final: number, change: number][];
  }

  it.each<Change>([
    { where: 'lobby', coins: -500, shown: [[COINS, 500, -500]] },
    { where: 'lobby', coins: 500, request: 'claimonlinebonus', shown: [[FLYING, 1500, 500]] },
    { where: 'game', coins: 500, shown: [[COINS, 1500, 500]] },
    { where: 'game', coins: -500, shown: [] },
    { where: 'game', coins: -500, shop: UIInfo.STORE, shown: [[COINS, 500, -500]] },
  ])('in the $where, by $coins', async ({ where, coins, request, shop, shown }) => {
    await t.openOnline();
    const { uiMng } = t.hub;
    tell(1000, 10);
    const events: unknown[] = [];
    for (const name of [COINS, FLYING, GEMS])
      uiMng.addListener(name, events, ({ final, change }: { final: number; change: number }) =>
        events.push([name, final, change]),
      );
    vi.spyOn(uiMng, 'isInGame', 'get').mockReturnValue(where === 'game');
    vi.spyOn(uiMng, 'isPopUpByUIKey').mockImplementation((entry) => entry === shop);
    ITarvel.lastMsgName = request ?? '';
    tell(1000 + coins, 17);
    expect(events).toEqual([...shown, [GEMS, 17, 7]]);
  });
});

it('who comes back finds all that was said meanwhile, in order, before anything else goes on', async () => {
  await t.openOnline();
  const { uiMng, gameMng } = t.hub;
  const heard: unknown[] = [];
  for (const name of ['ready', 'rummystarttime'] as const)
    uiMng.addListener(name, heard, () => heard.push([name, uiMng.isBackground]));
  page.emit('hide');
  t.say('ready', {});
  t.say('rummystarttime', { i: 9 });
  gameMng.showAlert('The older one');
  gameMng.showAlert('The newer one');
  expect([heard, alerts()]).toEqual([[], []]);
  page.emit('show');
  expect(heard).toEqual([
    ['ready', true],
    ['rummystarttime', true],
  ]);
  await t.load();
  expect(alerts().map(({ contentLabel }) => contentLabel.string)).toEqual(['The newer one', 'The older one']);
});

it('what is said while a scene loads waits for it', async () => {
  await t.openOnline(() => ITarvel.gameCore!.gameMng.showAlert('Wait for me'));
  await t.load();
  expect(alerts().map(({ contentLabel }) => contentLabel.string)).toEqual(['Wait for me']);
});

it('plays from a device whose storage is shut', async () => {
  const shut = () => {
    throw new Error('Denied');
  };
  vi.stubGlobal('localStorage', { getItem: shut, setItem: shut });
  await t.openOffline();
  t.run(4);
  const { sound, curLanguage } = t.hub.gameMng;
  expect([sound, curLanguage, t.cards.split(' ').length]).toEqual([true, 'en', 10]);
});

it('an app that has a purchase to hand out and a link to follow opens the game all the same', async () => {
  const device = new TestDevice('Android');
  onTestFinished(() => device.remove());
  device.login = null;
  const store = 'com/vornix/utils/CatapultBillingMain';
  scenes.show(await preloadScene(UIInfo.LOGIN_SCENE.name));
  callAndroid(store, 'startPurchase', 'coins', '');
  callAndroid(store, 'getSkuDetails', 'coins');
  device.purchases = 'refused';
  callAndroid(store, 'startPurchase', 'coins', '');
  njb.onReceiveLaunchQuery(Base64.encode('{"room_name":"a"}'));
  await t.train();
  t.run(4);
  expect(t.cards.split(' ')).toHaveLength(10);
  expect(t.commands).not.toContain('buystatus');
});

it('the start screen says when the version is checked: it waits for that before it prepares the table', async () => {
  const scene = scenes.show(await preloadScene(UIInfo.LOGIN_SCENE.name));
  const heard = vi.fn();
  scene.on('VX_Version_Check', heard);
  t.run(0.1);
  expect(heard).toHaveBeenCalledExactlyOnceWith({ delay: 0 });
});

it('the back key closes an app, but only once the player has said so', async () => {
  const device = new TestDevice('Android');
  device.login = null;
  const close = vi.fn();
  vi.stubGlobal('close', close);
  scenes.show(await preloadScene(UIInfo.LOGIN_SCENE.name));
  input.key('Escape');
  await t.load();
  expect([alerts().length, close.mock.calls.length]).toEqual([1, 0]);
  alerts()[0]!.onConfirmBtnClk();
  expect(close).toHaveBeenCalledOnce();
  device.remove();
});
