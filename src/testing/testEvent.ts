import { afterEach } from 'vitest';
import type { UIInfoEntry } from '#data/UIInfo';
import type { BaseUI } from '#framework/ui/BaseUI';
import { ME, TestTable } from './TestTable';

/** The view of an event over the lobby, after the server has said how the event stands. */
export async function openEvent<V extends BaseUI>(entry: UIInfoEntry, profile: (t: TestTable) => void) {
  const t = new TestTable();
  const { uiMng, gameMng } = await t.openLobby();
  /** What the server says that the player has now. */
  const pay = (coins: number) =>
    t.tell('UserUpdate', { user: { ...ME, variables: { cp: { value: coins } } }, changedVars: ['cp'] });
  pay(1000);
  profile(t);
  uiMng.openUI(entry);
  await t.load();
  t.run(0.5);
  t.sent.length = 0;
  return {
    t,
    view: uiMng.getUIByUIKey(entry) as V,
    pay,
    balance: () => gameMng.balances.shown(0),
  };
}

export function closeEvents(find: () => TestTable) {
  afterEach(async () => {
    // Requests without an answer would take those of the next test.
    find().run(11);
    await find().close();
  });
}
