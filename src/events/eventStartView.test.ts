import { expect, it } from 'vitest';
import { UIInfo } from '#data/UIInfo';
import { TestApp } from '#testing/TestApp';
import type { EventStartView } from './EventStartView';

it('keeps the announcement of an event open until the event has loaded', async () => {
  const t = new TestApp();
  const { uiMng } = await t.openLobby();
  const [poster, event] = [UIInfo.DIGGING_START_VIEW, UIInfo.DIGGING_VIEW];
  const open = () => [poster, event].filter((entry) => uiMng.getUIByUIKey(entry));
  uiMng.openUI(poster);
  await t.waitUntilLoaded();
  (uiMng.getUIByUIKey(poster) as EventStartView).onGoBtnClk();
  expect(open()).toEqual([poster]);
  await t.waitUntilLoaded();
  expect(open()).toEqual([event]);
  await t.close();
});
