import type { Button } from '#engine/button';
import { Component } from '#engine/component';
import { Node } from '#engine/node';
import type { Prefab } from '#engine/prefab';
import { BaseUI } from '#framework/ui/BaseUI';
import { BaseComponent } from '#framework/ui/RootComponent';
import type { List } from '#framework/widgets/List';

/** One place in a long list: it shows one entry after the other. */
export abstract class BaseCollectionViewItem extends BaseComponent {
  static override readonly className: string = 'BaseCollectionViewItem';
  abstract setData(data: unknown): void;
}

/** A view with a list whose items are prefabs with a script of that name. */
export class BaseCollectionViewUI extends BaseUI {
  static override readonly className: string = 'BaseCollectionViewUI';

  scrollView!: List<unknown>;
  itemPrefab!: Prefab;
  itemScriptComponentName = '';
  horizontalItemCount = 1;
  itemXGap = 100;
  itemYGap = 100;

  override initComplete() {
    super.initComplete();
    const { scrollView } = this;
    scrollView.node.width = this.horizontalItemCount * this.itemXGap;
    scrollView.makeRow = () => this.makeItem();
    Object.assign(scrollView, { size: this.itemYGap, gap: 0, columns: this.horizontalItemCount });
    scrollView.onScroll = () => this.onScroll();
    this.setDataProvider(scrollView.data);
  }

  setDataProvider(data: readonly unknown[]) {
    this.scrollView.data = data;
    this.injectGameCore();
  }

  protected makeItem() {
    const node = this.itemPrefab();
    const script = node.getComponentByName(this.itemScriptComponentName);
    const show = (data: unknown) => {
      if (script instanceof BaseCollectionViewItem) script.setData(data);
    };
    return { node, show };
  }

  protected onScroll() {}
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

  protected override makeItem() {
    const item = super.makeItem();
    const moreBtn = item.node.getComponent(BaseScrollViewItem)?.moreBtn;
    if (moreBtn) moreBtn.onClick = () => this.requestNextPage();
    return item;
  }

  /** Views send their request here, and clear `isRequesting` with the answer. */
  requestNextPage() {
    if (this.isRequesting || this.curPage >= this.totalPage) return;
    this.curPage++;
    this.isRequesting = true;
    this.showNetworkDelayLoading();
  }

  protected override onScroll() {
    const { data, offset, maxOffset } = this.scrollView;
    if (data.length && offset > maxOffset) this.requestNextPage();
  }
}

const RANK_HEIGHT = 85;
const RANK_X = -268;

interface RankRow {
  readonly node: Node;
  readonly item: Node;
  show(data: unknown, index: number): void;
}

/** Rows of a ranking by their index. */
export class VXRankListView extends Component {
  static override readonly className: string = 'VXRankListView';

  scrollView!: List<unknown>;
  itemPrefab!: Prefab;
  readonly #data: unknown[] = [];
  #bind: (row: Node, data: unknown, index: number) => void = () => {};

  override onLoad() {
    Object.assign(this.scrollView, { size: RANK_HEIGHT, gap: 0, makeRow: () => this.#makeRow() });
    this.scrollView.data = this.#data;
  }

  setItemInitCb(bind: (row: Node, data: unknown, index: number) => void) {
    this.#bind = bind;
  }

  addItemData(index: number, data: unknown) {
    this.#data[index] = data;
    if (this.isLoaded) this.scrollView.data = this.#data;
  }

  getItemView(index: number) {
    return (this.scrollView.rowOf(index) as RankRow | null)?.item ?? null;
  }

  /** Items are placed by their upper left corner. */
  #makeRow(): RankRow {
    const item = this.itemPrefab();
    item.setPosition(RANK_X, RANK_HEIGHT / 2);
    const show = (data: unknown, index: number) => this.#bind(item, data, index);
    return { node: new Node({}, item), item, show };
  }
}
