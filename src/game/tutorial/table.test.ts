import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { NetworkState } from '#core/connection/NetworkState';
import type { GameCore } from '#core/GameCore';
import { openOfflineTable } from '#core/rooms/openOfflineTable';
import { UIInfo, type UIInfoEntry } from '#data/UIInfo';
import { GUIDE_STATE, RUMMY_MODE } from '#data/VornixConfig';
import { input } from '#engine/input';
import { loop } from '#engine/loop';
import type { Point } from '#engine/node';
import { RezUridePokerCard } from '#game/hand/RezUridePokerCard';
import { TestApp } from '#testing/TestApp';
import { ITarvel } from '#network/ITarvel';
import type { GuideEndView } from './GuideEndView';
import type { GuideTipPopup } from './GuideTipPopup';

const { GUIDE_TIP_1_POPUP, GUIDE_TIP_2_POPUP, GUIDE_TIP_3_POPUP, GUIDE_TIP_4_POPUP } = UIInfo;
const TIPS = [GUIDE_TIP_1_POPUP, GUIDE_TIP_2_POPUP, GUIDE_TIP_3_POPUP, GUIDE_TIP_4_POPUP];

let t: TestApp;
let gameCore: GameCore;

beforeEach(async () => {
  t = new TestApp();
  gameCore = await t.openLobby();
  openOfflineTable(gameCore, RUMMY_MODE.GUIDE);
  await t.waitUntilLoaded();
  t.advanceTime(0.1);
});

afterEach(() => t.close());

const find = (entry: UIInfoEntry) => gameCore.uiMng.getUIByUIKey(entry);
const getTip = () => TIPS.map(find).find((view) => view?.isClosed === false) as GuideTipPopup | undefined;

function drag(from: Point, to = from) {
  input.press(from.x, from.y);
  if (to !== from)
    for (const share of [0.5, 1])
      input.move(from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share);
  input.release(to.x, to.y);
}

/** Follows the animated hand until the tutorial reaches this step. */
async function followTutorial(until: number, passTime = () => t.advanceTime(0.3)) {
  const { guideController } = t.tableView.table;
  for (let step = 0; guideController!.guideState !== until && step < 1000; step++) {
    const tip = getTip();
    const gesture = tip?.pointer.gesture;
    if (tip?.btnNext) drag(tip.btnNext.convertToScene());
    else if (gesture && 'tap' in gesture) drag(gesture.tap);
    else if (gesture) drag(gesture.from, gesture.to);
    passTime();
    await t.waitUntilLoaded();
  }
  expect(guideController!.guideState).toBe(until);
}

it("the tutorial's animated hand points at the final positions of the cards, even on a slow phone", () =>
  followTutorial(13.1, () => loop.step(0.2)));

it("the tutorial highlights the player's hand only in steps that are about their cards", async () => {
  const { rummyCardBar } = t.ownSeat;
  const isLit = async (step: number) => {
    await followTutorial(step);
    while (!getTip()) {
      t.advanceTime(0.1);
      await t.waitUntilLoaded();
    }
    return getTip()!.spotlight.highlightedNodes.includes(rummyCardBar.node);
  };
  expect([await isLit(GUIDE_STATE.GUIDE_4_2), await isLit(7.1), await isLit(12)]).toEqual([
    true,
    false,
    true,
  ]);
});

it('the tutorial shows no card tracker, even if the player has bought one', async () => {
  gameCore.userMng!.showCardsCloseTime = t.now / 1000 + 3600;
  await followTutorial(7.1);
  expect(t.tableView.tracker.N_LeftCards.node.active).toBe(false);
});

it('the tutorial shows no deadwood points while the cards of both players are revealed', async () => {
  await followTutorial(GUIDE_STATE.GUIDE_14);
  expect(t.ownSeat.lblDeadwood.string).toBe('');
});

it("the next tutorial step closes popups that the player has opened during the opponent's turn", async () => {
  await followTutorial(7.1);
  t.scene.onSettingBtnClk();
  gameCore.uiMng.openUI(UIInfo.GIN_RUMMY_HELP_VIEW);
  await t.waitUntilLoaded();
  expect(gameCore.uiMng.isPopUpByUIKey(UIInfo.SETTING)).toBe(true);
  while (!getTip()) t.advanceTime(0.3);
  expect(gameCore.uiMng.openedPopupCount).toBe(1);
  await followTutorial(8.1);
});

/** Checks that the table shows no part of the tutorial. */
function expectCleanTable() {
  const { tableView, ownSeat } = t;
  expect([getTip(), tableView.table.guideController]).toEqual([undefined, null]);
  expect(ownSeat.rummyCardBar.node.children.every(({ isLive }) => isLive)).toBe(true);
}

it.each([
  ['at the beginning', 0],
  ["during the opponent's turn", 7.1],
  ['when both hands are revealed', 13.1],
])('a new table shows no part of a tutorial that the player has left %s', async (_, state) => {
  await followTutorial(state);
  expect(t.reportedEvents.filter((event) => event.endsWith('_Offline') || event.endsWith('_Bet'))).toEqual(
    [],
  );
  t.scene.onBackButtonClk();
  await t.waitUntilLoaded();
  expect(gameCore.uiMng.isInLobby).toBe(true);
  openOfflineTable(gameCore, RUMMY_MODE.VS_COMPUTER);
  await t.waitUntilLoaded();
  t.advanceTime(12);
  expectCleanTable();
  expect(t.ownSeat.hand.cards.length).toBeGreaterThanOrEqual(10);
});

function offerGames() {
  ITarvel.getCurPlayer()!.trProfile.nChips = 5000;
  t.sendFromServer('rezuridelevels', {
    leves: [
      {
        gtype: 1,
        rtype: 1,
        roomlv: 1,
        maxplayers: 2,
        betmin: 500,
        betmax: 1500,
        minchips: 0,
        maxchips: -1,
        rtp: 0.9,
        ginbonus: 25,
        undercutbonus: 25,
      },
    ],
  });
}

it.each([
  ['from the lobby', UIInfo.GUIDE_END_OLD_POPUP, (end: GuideEndView) => end.onOldStartBtnClk()],
  ['at the same table', UIInfo.GUIDE_END_POPUP, (end: GuideEndView) => end.onFindTableClk()],
])(
  'if the player continues %s while disconnected, the search for an opponent starts after the next login',
  async (_, entry, continuePlaying) => {
    offerGames();
    gameCore.uiMng.openUI(entry);
    await t.waitUntilLoaded();
    vi.mocked(ITarvel.isConnected).mockReturnValue(false);
    continuePlaying(find(entry) as GuideEndView);
    await t.waitUntilLoaded();
    t.advanceTime(1);
    expect([gameCore.uiMng.isInLobby, t.sentCommands.includes('ginmatch')]).toEqual([true, false]);
    vi.mocked(ITarvel.isConnected).mockReturnValue(true);
    gameCore.logined();
    gameCore.uiMng.openUI(UIInfo.LOBBY_SCENE, null, true);
    await t.waitUntilLoaded();
    t.advanceTime(1);
    await t.waitUntilLoaded();
    expect(t.sentCommands).toContain('ginmatch');
  },
);

it('a new player who skips the tutorial gets an opponent at the same table', async () => {
  gameCore.gameMng.isNewUserGuide = true;
  offerGames();
  await followTutorial(4);
  t.advanceTime(1);
  await t.waitUntilLoaded();
  getTip()!.onSkipClicked();
  await t.waitUntilLoaded();
  expect(t.sentCommands.at(-1)).toBe('ginmatch');
  t.joinRoom();
  t.dispatchEvent('ready', { i: null });
  t.deal();
  expectCleanTable();
  const { rummyCardBar, hand } = t.ownSeat;
  const cards = rummyCardBar.getCardNodes(hand.cards).map((node) => node.getComponent(RezUridePokerCard)!);
  expect(new Set(cards.map(({ cardSprite }) => cardSprite.node.color))).toEqual(new Set([0xffffff]));
  expect(ITarvel.isOfflineMode()).toBe(false);
  // The features that need a server are available now.
  expect(t.sentCommands).toContain('giftprice');
  await t.waitUntilLoaded();
  const [opponent] = t.tableView.arrSeat;
  expect(opponent!.partner.gifts.btnGift.node.isLive).toBe(true);
  expect(t.scene.node.getComponentsBelow(NetworkState)[0]!.isLive).toBe(true);
});
