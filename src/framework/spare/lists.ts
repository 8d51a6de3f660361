import type { Button } from '#engine/button';
import { Component } from '#engine/component';
import type { Node } from '#engine/node';
import type { Prefab } from '#engine/prefab';
import type { ScrollView } from '#engine/scroll';
import { BaseUI } from '../ui/BaseUI';
import { BaseComponent } from '../ui/RootComponent';

/** One place in a long list: it shows one entry after the other. */
export abstract class BaseCollectionViewItem extends BaseComponent {
  static override readonly className: string = 'BaseCollectionViewItem';
  abstract setData(data: unknown): void;
}

/** A long list with no more items than fit into view: a row that has left it comes back at the other end. */
export class BaseCollectionViewUI extends BaseUI {
  static override readonly className: string = 'BaseCollectionViewUI';

  scrollView!: ScrollView;
  itemPrefab!: Prefab;
  itemScriptComponentName = '';
  horizontalItemCount = 1;
  itemXGap = 100;
  itemYGap = 100;

  protected data: readonly unknown[] = [];
  readonly #rows: { index: number; items: Node[] }[] = [];

  override initComplete() {
    super.initComplete();
    if (this.#rows.length) return;
    const count = Math.ceil(this.scrollView.node.height / this.itemYGap) + 1;
    for (let row = 0; row < count; row++) {
      const items = Array.from({ length: this.horizontalItemCount }, () => this.itemPrefab());
      this.#rows.push({ index: -1, items });
      for (const item of items) this.scrollView.content.addChild(item);
    }
    this.injectGameCore();
    this.scrollView.onScroll = () => this.onScroll();
    this.setDataProvider(this.data);
  }

  setDataProvider(data: readonly unknown[]) {
    this.data = data;
    this.scrollView.content.height = Math.ceil(data.length / this.horizontalItemCount) * this.itemYGap;
    for (const row of this.#rows) row.index = -1;
    this.onScroll();
  }

  protected onScroll() {
    const first = Math.max(0, Math.floor(this.scrollView.offset / this.itemYGap));
    for (let index = first; index < first + this.#rows.length; index++) {
      const row = this.#rows[index % this.#rows.length]!;
      if (row.index === index) continue;
      row.index = index;
      row.items.forEach((item, column) => this.#fill(item, index, column));
    }
  }

  #fill(item: Node, row: number, column: number) {
    const at = row * this.horizontalItemCount + column;
    item.setPosition((column + 0.5) * this.itemXGap, -(row + 0.5) * this.itemYGap);
    item.active = at < this.data.length;
    const script = item.getComponentByName(this.itemScriptComponentName);
    if (item.active && script instanceof BaseCollectionViewItem) script.setData(this.data[at]);
  }
}

/** An item of a list that comes in pages: the entry "more" is a button for the next one. */
export class BaseScrollViewItem extends BaseCollectionViewItem {
  static override readonly className: string = 'BaseScrollViewItem';

  moreBtn: Button | null = null;

  setData(data: unknown) {
    if (this.moreBtn) this.moreBtn.node.active = data === 'more';
  }
}

export class BaseScrollViewUI extends BaseCollectionViewUI {
  static override readonly className: string = 'BaseScrollViewUI';

  curPage = 1;
  totalPage = 5;
  isRequesting = false;

  override initComplete() {
    super.initComplete();
    for (const { moreBtn } of this.scrollView.content.getComponentsBelow(BaseScrollViewItem))
      if (moreBtn) moreBtn.onClick = () => this.requestNextPage();
  }

  /** Views send their request here, and clear `isRequesting` with the answer. */
  requestNextPage() {
    if (this.isRequesting || this.curPage >= this.totalPage) return;
    this.curPage++;
    this.isRequesting = true;
    this.showNetworkDelayLoading();
  }

  protected override onScroll() {
    super.onScroll();
    if (this.data.length && this.scrollView.offset > this.scrollView.maxOffset) this.requestNextPage();
  }
}

const RANK_HEIGHT = 85;
const RANK_X = -268;
/** Rows so far out of view give their nodes to others. */
const RANK_MARGIN = 300;

/** Rows of a ranking by their index; only those near the view have nodes. */
export class VXRankListView extends Component {
  static override readonly className: string = 'VXRankListView';

  scrollView!: ScrollView;
  itemPrefab!: Prefab;
  readonly #data: unknown[] = [];
  readonly #shown = new Map<number, Node>();
  readonly #pool: Node[] = [];
  #bind: (row: Node, data: unknown, index: number) => void = () => {};

  override onLoad() {
    this.scrollView.onScroll = () => this.#place();
    this.#place();
  }

  setItemInitCb(bind: (row: Node, data: unknown, index: number) => void) {
    this.#bind = bind;
  }

  addItemData(index: number, data: unknown) {
    this.#data[index] = data;
    this.scrollView.content.height = RANK_HEIGHT * this.#data.length;
    const row = this.#shown.get(index);
    if (row) this.#bind(row, data, index);
    else if (this.isLoaded) this.#place();
  }

  getItemView(index: number) {
    return this.#shown.get(index) ?? null;
  }

  #place() {
    const { offset, node } = this.scrollView;
    const isNear = (index: number, margin: number) =>
      (index + 1) * RANK_HEIGHT > offset - margin && index * RANK_HEIGHT < offset + node.height + margin;
    for (const [index, row] of this.#shown) {
      if (isNear(index, RANK_MARGIN)) continue;
      this.#shown.delete(index);
      row.active = false;
      this.#pool.push(row);
    }
    this.#data.forEach((data, index) => {
      if (this.#shown.has(index) || !isNear(index, 0)) return;
      const row = this.#pool.pop() ?? this.scrollView.content.addChild(this.itemPrefab());
      row.active = true;
      row.setPosition(RANK_X, -RANK_HEIGHT * index);
      this.#shown.set(index, row);
      this.#bind(row, data, index);
    });
  }

  override onDestroy() {
    this.scrollView.onScroll = null;
  }
}
