import { expect, it } from 'vitest';
import { UIInfo } from '#data/UIInfo';
import { TestTable } from '#testing/TestTable';
import { ITarvel } from '#network/ITarvel';

it('a first social login is thanked for once', async () => {
  const t = new TestTable();
  const hub = await t.openLobby(() => (ITarvel.gameCore!.gameMng.gotFBLoginBonus = true));
  const thanks = hub.lobbyWorkFlow.GetFlowByUIInfo(UIInfo.FB_LOGIN_REWARD_VIEW);
  expect([thanks !== null, hub.gameMng.gotFBLoginBonus]).toEqual([true, false]);
  await t.close();
});
