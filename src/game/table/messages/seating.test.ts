import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { UIInfo } from '#data/UIInfo';
import { RUMMY_MODE } from '#data/VornixConfig';
import { page } from '#engine/page';
import { ITarvel } from '#network/ITarvel';
import type { ServerUser } from '#network/protocol/events';
import { ME, RIVAL, TestTable } from '#testing/TestTable';

let t: TestTable;

beforeEach(async () => {
  t = await new TestTable().openOnline();
});

afterEach(() => t.close());

it('calls the hand off when the rival leaves before it, but not when a watcher does', () => {
  const WATCHER = { ...RIVAL, name: '33', playerId: -1 };
  const leave = (user: ServerUser) => {
    t.tell('UserExitRoom', { user, room: t.room });
    t.run(0.1);
    return t.view.hintBar.imgHintBg.active;
  };
  t.say('rummystarttime', { i: 5 });
  t.run(1);
  expect([leave(WATCHER), leave(RIVAL)]).toEqual([true, false]);
  const [seat] = t.view.arrSeat;
  const enter = (user: ServerUser) => {
    t.tell('UserEnterRoom', { user, room: t.room });
    return seat!.trUser?.userId;
  };
  expect([enter(WATCHER), enter({ ...RIVAL, name: '44' })]).toEqual([undefined, '44']);
  t.tell('UserSitDown', { user: { ...RIVAL, name: '44', playerId: 3 }, room: t.room });
  expect([seat!.trUser?.userId, seat!.playerId]).toEqual(['44', 3]);
  t.run(0.1);
  expect(t.view.dealHint2.lblHint.string).toBe('Player 2 has joined the game');
});

it('shows both players to whoever only watches, and gives him his seat back', () => {
  const tell = (name: 'UserStandUp' | 'UserSitDown', user: ServerUser) =>
    t.tell(name, { user, room: t.room });
  const seen = () => [t.seat, ...t.view.arrSeat].map(({ node, trUser }) => node.active && trUser?.userId);
  t.deal(2);
  expect(seen()).toEqual(['11', '22', undefined]);
  tell('UserStandUp', { ...ME, playerId: -1 });
  expect(seen()).toEqual([false, '22', undefined]);
  t.tell('UserEnterRoom', { user: { ...RIVAL, name: '33', playerId: 1 }, room: t.room });
  expect(seen()).toEqual([false, '22', '33']);

  // He sees the next hand dealt and played, and has no part in it.
  t.sent.length = 0;
  t.deal(1);
  t.say('rummydeclarewin', { playerId: 2, result: true, roundId: 8, num: 5 });
  expect([t.pile, t.view.piles.leftCards.string, t.commands]).toEqual(['AD', '31', []]);
  t.say('rummyshowintegral', { results: [], knockId: 2, roundId: 8 });
  t.say('ginresult', { order: 1, roundId: 8 });
  t.run(3);
  expect(t.hub.uiMng.isPopUpByUIKey(UIInfo.GIN_RUMMY_WIN)).toBe(false);

  t.tell('UserExitRoom', { user: { ...RIVAL, name: '33', playerId: 1 }, room: t.room });
  tell('UserSitDown', ME);
  expect(seen()).toEqual(['11', '22', undefined]);
});

const begins = {
  'the deal': () => t.beginDeal(),
  'a discard': () => {
    t.deal();
    t.draw(1, '8H');
    t.run(1);
    t.drag('KC', 0, 50);
  },
};

it.each(Object.entries(begins))('clears the table when the rival leaves during %s', (_, begin) => {
  begin();
  t.run(0.1);
  t.sent.length = 0;
  t.tell('UserExitRoom', { user: RIVAL, room: t.room });
  t.say('ginresult', { order: 1, roundId: 7 });
  page.emit('hide');
  page.emit('show');
  t.run(1);
  const { btnDraw1, btnDraw2 } = t.view.piles;
  const shown = [...t.seat.rummyCardBar.node.children, btnDraw1.node, btnDraw2.node];
  expect(shown.filter(({ active }) => active)).toEqual([]);
  // The table asks for nothing; who comes back asks only what is new about himself.
  expect(t.commands).toEqual(['getUserInfoInzone']);
});

it('follows the player to another table', () => {
  t.deal();
  // Nobody has knocked: the result shows a second later.
  t.say('rummyshowintegral', {
    results: [1, 2].map((playerId) => ({
      playerId,
      userId: 11 * playerId,
      num: 5,
      group: [{ style: 3, cards: [] }],
    })),
    roundId: 7,
    knockId: 0,
  });
  const game = () => [t.scene.results.isNewGame, t.scene.isInGame];
  // The server may name the same room again.
  t.join();
  expect(game()).toEqual([false, true]);
  t.tell('UserExitRoom', { user: ME, room: t.room });
  vi.spyOn(t, 'room', 'get').mockReturnValue({ ...t.room, id: 6, variables: { ba: { value: 2000 } } });
  t.join();
  expect(game()).toEqual([true, false]);
  const { info, piles, arrSeat } = t.view;
  const cards = t.seat.rummyCardBar.node.children;
  expect([info.labelBet.string, piles.btnDraw1.node.active, cards.length]).toEqual(['2,000', false, 0]);
  expect([t.seat.trUser?.userId, arrSeat[0]!.trUser?.userId]).toEqual(['11', '22']);
  t.run(2);
  expect(t.hub.uiMng.hasPopupOpen()).toBe(false);
  t.deal(1);
  expect([t.pile, t.seat.isActive]).toEqual(['AD', true]);
});

it('turns a training table into one with a rival and a clock', async () => {
  await t.openOffline();
  t.run(4);
  ITarvel.rummyMode = RUMMY_MODE.NORMAL;
  ITarvel.getCurPlayer()!.initWithSFSPlayer(ME);
  t.join();
  t.deal();
  t.run(10);
  const [ring] = t.view.countdownTimeBars;
  expect(ring!.countdownProgressBar.share).toBeLessThan(0.7);
  expect([t.seat.isActive, t.pile, t.view.rivalName]).toEqual([true, 'AD', 'Player 2']);
  t.seat.onBtnDrawClicked(true);
  expect(t.commands.at(-1)).toBe('rummydraw');
});
