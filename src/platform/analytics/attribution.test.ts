import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { AppConfig } from '#data/Config';
import { ITarvel } from '#network/ITarvel';
import { JSDelegate } from '../bridge/JSDelegate';
import { TestDevice } from '#testing/TestDevice';
import { IAFAnalytics } from './IAFAnalytics';
import { IFBAnalytics } from './IFBAnalytics';

let device: TestDevice;

beforeEach(() => {
  vi.spyOn(console, 'info').mockImplementation(() => {});
  vi.spyOn(console, 'log').mockImplementation(() => {});
});

afterEach(() => {
  device.remove();
  ITarvel.player = null;
  AppConfig.APPSFLYER_ENBALE = true;
  vi.restoreAllMocks();
});

it('sends the referrer of a logged-in player as soon as it is known', () => {
  device = new TestDevice('Android');
  const sendMsg = vi.spyOn(ITarvel, 'sendMsg').mockReturnValue();
  let tell = () => {};
  device.results['AFHelper.initAFProxy'] = (delegate: { onInstallRefGet: () => void }) => {
    tell = delegate.onInstallRefGet;
  };
  new JSDelegate().onLoad();
  tell();
  expect(sendMsg).not.toHaveBeenCalled();

  ITarvel.player = {} as never;
  device.results['AFHelper.getAFInstallRef'] = 'installed';
  tell();
  device.results['AFHelper.getAFOpenRef'] = 'opened';
  tell();
  expect(sendMsg.mock.calls).toEqual([
    ['registerInfo', { i: 'installed' }],
    ['registerInfo', { i: 'opened' }],
  ]);
});

it('reports purchases only if this is enabled for the build', () => {
  device = new TestDevice('iOS');
  for (const isOn of [false, true]) {
    AppConfig.APPSFLYER_ENBALE = isOn;
    IAFAnalytics.onPurchaseSuccess('coins', String(isOn), '{}');
  }
  IFBAnalytics.logUserEvent(IFBAnalytics.keys.IS_FIRST_LAUNCH);
  expect(device.calls).toEqual([
    ['AFHelper.onPurchaseSuccess', 'coins', 'true', '{}'],
    ['FBAnalyticsHelper.logUserEvent', 'is_first_launch', 'action', 'is_first_launch'],
  ]);
});

it('reports nothing in browsers, and returns empty referrers', () => {
  device = new TestDevice('Browser');
  IFBAnalytics.logCountEvent('send_invite', 3);
  IAFAnalytics.onPurchaseSuccess('coins', '1', '{}');
  expect([IAFAnalytics.getAFInstallRef(), IAFAnalytics.getAFOpenRef(), device.calls]).toEqual(['', '', []]);
});
