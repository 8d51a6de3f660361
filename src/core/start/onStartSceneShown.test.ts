import { expect, it } from 'vitest';
import { stubStorage } from '#testing/stubStorage';
import { TestDevice } from '#testing/TestDevice';
import { onStartSceneShown } from './onStartSceneShown';

it('hides the splash screen at each start, but reports only the first start', () => {
  stubStorage();
  const device = new TestDevice('Android');
  onStartSceneShown();
  onStartSceneShown();
  const calls = device.calls.map(([name]) => name);
  const count = (name: string) => calls.filter((call) => call === name).length;
  expect([count('SplashHelper.hideSplash'), count('FBAnalyticsHelper.logUserEvent')]).toEqual([2, 1]);
  device.remove();
});
