import type { Button } from '#engine/button';
import { Component } from '#engine/component';
import { Node } from '#engine/node';
import type { Prefab } from '#engine/prefab';
import { BaseUI } from '#framework/ui/BaseUI';
import { BaseComponent } from '#framework/ui/RootComponent';
import type { List } from '#framework/widgets/List';

/** An item of a long list. The list reuses it for different entries. */
export abstract class BaseCollectionViewItem extends BaseComponent {
  static override readonly className: string = 'BaseCollectionViewItem';
  abstract setData(data: unknown): void;
}

/** A view with a list. The items are created by `itemPrefab` and need a component named `itemScriptComponentName`. */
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
    scrollView.size = this.itemYGap;
    scrollView.gap = 0;
    scrollView.columns = this.horizontalItemCount;
    scrollView.onScroll = () => this.onScroll();
    this.setDataProvider(scrollView.data);
  }

  setDataProvider(data: readonly unknown[]) {
    this.scrollView.data = data;
    this.injectGameCore();
  }

  protected makeItem() {
    const node = this.itemPrefab();
    const component = node.getComponentByName(this.itemScriptComponentName);
    const show = (data: unknown) => {
      if (component instanceof BaseCollectionViewItem) component.setData(data);
    };
    return { node, show };
  }

  protected onScroll() {}
}

/** An item in a list that is loaded page by page. The entry "more" is shown as a button that requests the next page. */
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

  /** Subclasses override this to send their request, and reset `isRequesting` when the answer arrives. */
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

const ROW_HEIGHT = 85;
const ITEM_X = -268;

interface RankRow {
  readonly node: Node;
  readonly item: Node;
  show(data: unknown, index: number): void;
}

/** A ranking list whose rows are added and looked up by index. */
export class VXRankListView extends Component {
  static override readonly className: string = 'VXRankListView';

  scrollView!: List<unknown>;
  itemPrefab!: Prefab;
  readonly #data: unknown[] = [];
  #fillRow: (row: Node, data: unknown, index: number) => void = () => {};

  override onLoad() {
    this.scrollView.size = ROW_HEIGHT;
    this.scrollView.gap = 0;
    this.scrollView.makeRow = () => this.#makeRow();
    this.scrollView.data = this.#data;
  }

  setItemInitCb(fillRow: (row: Node, data: unknown, index: number) => void) {
    this.#fillRow = fillRow;
  }

  addItemData(index: number, data: unknown) {
    this.#data[index] = data;
    if (this.isLoaded) this.scrollView.data = this.#data;
  }

  getItemView(index: number) {
    return (this.scrollView.findRow(index) as RankRow | null)?.item ?? null;
  }

  /** Creates a row with its item. An item's origin is in its upper left corner, so the item is moved within the row. */
  #makeRow(): RankRow {
    const item = this.itemPrefab();
    item.setPosition(ITEM_X, ROW_HEIGHT / 2);
    const show = (data: unknown, index: number) => this.#fillRow(item, data, index);
    return { node: new Node({}, item), item, show };
  }
}
