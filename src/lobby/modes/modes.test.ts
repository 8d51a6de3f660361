import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { GameCore } from '#core/GameCore';
import { UIInfo, type UIInfoEntry } from '#data/UIInfo';
import { preloadScene } from '#engine/scenes';
import { TestTable } from '#game/table/TestTable';
import { ITarvel } from '#network/ITarvel';
import type { RezUrideClassicBetView } from './RezUrideClassicBetView';
import type { RezUrideClassicView } from './RezUrideClassicView';

let t: TestTable;
let hub: GameCore;

const level = (
  rtype: number,
  gtype: number,
  roomlv: number,
  betmin: number,
  betmax: number,
  maxchips = -1,
) => ({
  ...{ rtype, gtype, roomlv, betmin, betmax, maxchips },
  ...{ maxplayers: 2, minchips: 0, rtp: 0.9, ginbonus: 0, undercutbonus: 0 },
});

beforeEach(async () => {
  t = new TestTable();
  hub = await t.openLobby();
  t.say('rezuridelevels', {
    leves: [level(1, 1, 1, 500, 1500, 50_000), level(1, 1, 2, 5000, 10_000, 0), level(1, 2, 1, 500, 1500)],
  });
  t.say('collectionsrate', {
    collrates: [
      {
        level: 1,
        weight: [
          { star: 1, weight: 60 },
          { star: 2, weight: 40 },
          { star: 9, weight: 1 },
        ],
      },
    ],
  });
  t.sent.length = t.reports.length = 0;
});

afterEach(async () => {
  // It was asked for ahead.
  await preloadScene(UIInfo.GIN_RUMMY_SCENE.name);
  await t.close();
});

const HERE = { x: 0, y: 0 };

const own = (coins: number) => (ITarvel.getCurPlayer()!.trProfile.nChips = coins);

async function open<V>(entry: UIInfoEntry) {
  hub.uiMng.openUI(entry);
  await t.load();
  t.run(0.5);
  return hub.uiMng.getUIByUIKey(entry) as V;
}

describe('the classic view', () => {
  let view: RezUrideClassicView;

  beforeEach(async () => {
    own(1000);
    view = await open(UIInfo.GIN_RUMMY_LOBBY_CLASSIC);
  });

  it('shows the levels that the server has for each variant, with their cards', () => {
    const shown = () =>
      view.levels
        .filter(({ node }) => node.active)
        .map(({ values: [range], face }) => [range!.string, face.frame]);
    const { rates } = view.levels[0]!;
    expect(rates.labels.map(({ string }) => string)).toEqual(['60%', '40%', '0%', '0%']);
    expect(shown()).toEqual([
      ['500-1.5K', 'kit/tile-blue'],
      ['5K-10K', 'kit/tile-blue'],
    ]);
    view.openModeByIndex(1);
    view.openModeByIndex(7);
    expect(shown()).toEqual([['500-1.5K', 'kit/tile-gold']]);
    expect(t.reports).toEqual(['ChangeMode_Classic']);
  });

  it('plays at a level', async () => {
    view.openModeByIndex(1);
    view.changePoint(2);
    view.onPressLevelBtn(1, HERE);
    await t.load();
    const match = { gtype: 2, rtype: 1, manual: false, score: 100, bet: 0, roomLv: 1 };
    expect(t.sent).toEqual([{ command: 'ginmatch', data: match }]);
    expect([hub.gameMng.rtp, t.reports.at(-1)]).toEqual([0.9, 'StartGame_Classic']);
  });

  it('says why not', () => {
    const offer = vi.spyOn(hub.gameMng, 'hasEnoughChips2');
    own(400);
    view.onPressLevelBtn(1, HERE);
    expect(offer).toHaveBeenCalledWith(500, 2100);
    expect(view.tip.node.active).toBe(false);
    own(60_000);
    view.onPressLevelBtn(1, HERE);
    view.onPressEditBtn(1, HERE);
    t.run(1);
    expect([view.tip.node.active, view.tip.node.opacity]).toEqual([true, 255]);
    t.run(5);
    expect([view.tip.node.active, t.commands]).toEqual([false, []]);
    view.onPressLevelBtn(2, HERE);
    expect(hub.gameMng.isMatching).toBe(true);
  });

  it('explains an unusual variant once by itself', () => {
    const isOpen = () => [view.btnInfo.node.active, view.help.panel.active];
    const choose = (mode: number) => {
      view.openModeByIndex(mode);
      t.run(0.5);
      return isOpen();
    };
    expect([isOpen(), choose(1), choose(0), choose(1)]).toEqual([
      [false, false],
      [true, true],
      [false, false],
      [true, false],
    ]);
    view.showInfo();
    expect(isOpen()).toEqual([true, true]);
  });
});

describe('a table of his own', () => {
  const openWith = async (coins: number) => {
    own(coins);
    const view = await open<RezUrideClassicBetView>(UIInfo.GIN_RUMMY_LOBBY_CLASSIC_BET);
    view.setProperty(0, 50, 1);
    return view;
  };

  it.each([
    [23_456, 1500],
    [8000, 800],
    [3000, 500],
  ])('suggests to who has %i a bet of %i', async (coins, bet) => {
    expect((await openWith(coins)).stake.field.string).toBe(String(bet));
  });

  it.each([
    ['abc', 500],
    ['-900', 500],
    ['2000', 1500],
  ])('never plays for a bet of "%s" that was not seen', async (text, bet) => {
    const view = await openWith(8000);
    view.stake.onBetEditBoxDidChanged(text);
    view.onPlayClick(HERE);
    expect([view.stake.field.string, view.stake.tip.node.active]).toEqual([String(bet), true]);
    await t.load();
    expect(t.sent).toEqual([]);
    view.onPlayClick(HERE);
    await t.load();
    const match = { gtype: 1, rtype: 1, manual: true, score: 50, bet, roomLv: 1 };
    expect(t.sent).toEqual([{ command: 'ginmatch', data: match }]);
  });
});
