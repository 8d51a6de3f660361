import { expect, it, onTestFinished } from 'vitest';
import { UIInfo } from '#data/UIInfo';
import { scenes } from '#engine/scenes';
import { LobbyAdBonusBtn } from '#lobby/widgets/LobbyAdBonusBtn';
import { TestDevice } from '#testing/TestDevice';
import { TestTable } from '#testing/TestTable';
import type { AdFreeGemsPopUp } from './AdFreeGemsPopUp';

/** In the lobby, whose own button pays coins for a video, another one for diamonds. */
async function openBoth() {
  const t = new TestTable();
  onTestFinished(() => t.close());
  const { uiMng } = await t.openLobby();
  uiMng.openUI(UIInfo.AD_FREE_GEM_POPUP);
  await t.load();
  const { video } = uiMng.getUIByUIKey(UIInfo.AD_FREE_GEM_POPUP) as unknown as AdFreeGemsPopUp;
  const coins = scenes.current!.getComponentsBelow(LobbyAdBonusBtn)[0]!;
  return {
    ...{ t, video, coins },
    areOn: () => [video.button.interactable, coins.button.interactable],
    claims: () => t.commands.filter((command) => ['watchAdvReward', 'advchips'].includes(command)),
  };
}

it('while a video plays no other begins: it is paid, and then the others can be watched', async () => {
  const { t, video, coins, areOn, claims } = await openBoth();
  // Each of them looks every five seconds whether there is a video.
  t.run(4.5);
  video.play();
  t.run(0.8);
  expect(areOn()).toEqual([false, false]);
  coins.onBtnAdBonusClicked();
  t.run(0.5);
  expect([claims(), ...areOn()]).toEqual([['watchAdvReward'], false, true]);
  coins.onBtnAdBonusClicked();
  t.run(1.5);
  expect(claims()).toEqual(['watchAdvReward', 'advchips']);
});

it('on phones, where the game stands still behind a video, the others are on after it as well', async () => {
  const device = new TestDevice('Android');
  onTestFinished(() => device.remove());
  device.isVideoWatched = false;
  const { t, video, areOn } = await openBoth();
  video.play();
  await Promise.resolve();
  t.run(0.5);
  expect(areOn()).toEqual([true, true]);
});
