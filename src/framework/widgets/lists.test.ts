import { afterEach, expect, it } from 'vitest';
import type { GameCore } from '#core/GameCore';
import { loop } from '#engine/loop';
import { make, Node } from '#engine/node';
import { prefab } from '#engine/prefab';
import { root } from '#engine/root';
import { ScrollView } from '#engine/scroll';
import { above } from '../above';
import { BaseCollectionViewItem, BaseCollectionViewUI, VXRankListView } from './lists';

class Item extends BaseCollectionViewItem {
  static override readonly className: string = 'Item';
  shown: unknown = null;
  setData(data: unknown) {
    this.shown = data;
  }
}

afterEach(() => root.removeAllChildren());

it('a long list shows what is in view with a few items, wherever it is scrolled to', () => {
  const nothing = () => {};
  above.tarvel = { removeListenerWithTarget: nothing } as never;
  const uiMng = { uiLoaded: nothing, uiRemoved: nothing, removeListenerWithTarget: nothing };
  const list = make(BaseCollectionViewUI);
  list.scrollView = make(ScrollView, { width: 200, height: 250 });
  Object.assign(list, { horizontalItemCount: 2, itemScriptComponentName: 'Item' });
  list.itemPrefab = prefab(Item, () => new Node());
  list.node.add(list.scrollView);
  root.add(list);
  list.gameCore = { uiMng, gameMng: { playAudioEffect: nothing } } as unknown as GameCore;
  list.setDataProvider(Array.from({ length: 99 }, (_, index) => index));

  const items = list.scrollView.content.getComponentsBelow(Item);
  const shown = () => items.filter(({ node }) => node.active).map((item) => item.shown as number);
  expect(shown()).toEqual([0, 1, 2, 3, 4, 5, 6, 7]);
  list.scrollView.scrollTo(1030);
  loop.step(0.1);
  expect(shown().sort((a, b) => a - b)).toEqual([20, 21, 22, 23, 24, 25, 26, 27]);
  list.scrollView.scrollToBottom();
  loop.step(0.1);
  expect(shown()).toContain(98);
});

it('a ranking keeps nodes only for the rows near its view', () => {
  const list = make(VXRankListView);
  list.scrollView = make(ScrollView, { width: 600, height: 340 });
  list.itemPrefab = () => new Node();
  list.setItemInitCb((row, data) => (row.name = String(data)));
  list.node.add(list.scrollView);
  root.add(list);
  for (let index = 0; index < 100; index++) list.addItemData(index, `player ${index}`);
  expect([list.getItemView(3)?.name, list.getItemView(4)]).toEqual(['player 3', null]);
  list.scrollView.scrollTo(50 * 85);
  loop.step(0.1);
  expect([list.getItemView(50)?.name, list.getItemView(0)]).toEqual(['player 50', null]);
  expect(list.scrollView.content.children.length).toBeLessThan(10);
});
