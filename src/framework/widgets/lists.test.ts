import { afterEach, expect, it } from 'vitest';
import type { GameCore } from '#core/GameCore';
import { loop } from '#engine/loop';
import { make, Node } from '#engine/node';
import { prefab } from '#engine/prefab';
import { root } from '#engine/root';
import { ScrollView } from '#engine/scroll';
import { above } from '../above';
import { BaseCollectionViewItem, BaseCollectionViewUI } from './lists';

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
