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

it('tells the server which link led a logged-in player to the app, as soon as the link is known', () => {
  device = new TestDevice('Android');
  const sendMsg = vi.spyOn(ITarvel, 'sendMsg').mockReturnValue();
  let onInstallReferrer = () => {};
  device.results['AFHelper.initAFProxy'] = (delegate: { onInstallRefGet: () => void }) => {
    onInstallReferrer = delegate.onInstallRefGet;
  };
  new JSDelegate().onLoad();
  onInstallReferrer();
  expect(sendMsg).not.toHaveBeenCalled();

  ITarvel.player = {} as never;
  device.results['AFHelper.getAFInstallRef'] = 'installed';
  onInstallReferrer();
  device.results['AFHelper.getAFOpenRef'] = 'opened';
  onInstallReferrer();
  expect(sendMsg.mock.calls).toEqual([
    ['registerInfo', { i: 'installed' }],
    ['registerInfo', { i: 'opened' }],
  ]);
});

it("reports purchases to the analytics service only if the app's settings enable it", () => {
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

it('sends no analytics reports from a browser', () => {
  device = new TestDevice('Browser');
  IFBAnalytics.logCountEvent('send_invite', 3);
  IAFAnalytics.onPurchaseSuccess('coins', '1', '{}');
  expect([IAFAnalytics.getAFInstallRef(), IAFAnalytics.getAFOpenRef(), device.calls]).toEqual(['', '', []]);
});
