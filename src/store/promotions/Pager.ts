import type { Node } from '#engine/node';
import { ScrollView } from '#engine/scrollView';

const TURN_SECONDS = 0.3;
/** Minimum length of a swipe that changes the page, as a fraction of the page's width. */
const MIN_SWIPE = 0.15;

/** Shows one of several pages. Swiping moves to the next or previous page. */
export class Pager extends ScrollView {
  static override readonly className: string = 'Pager';

  override axis = 'horizontal' as const;
  onPageChange: ((page: number) => void) | null = null;
  #pages: readonly Node[] = [];
  #pageIndex = 0;

  override onAttach() {
    super.onAttach();
    this.node.on('touchend', this.#snapToPage, this).on('touchcancel', this.#snapToPage, this);
  }

  get pages() {
    return this.#pages;
  }
  set pages(pages) {
    for (const page of this.#pages) page.destroy();
    this.#pages = pages;
    const { width, height } = this.node;
    this.content.setSize(width * pages.length, height);
    pages.forEach((page, index) => {
      page.setPosition((index + 0.5) * width, -height / 2);
      this.content.addChild(page);
    });
    this.#pageIndex = 0;
    this.scrollTo(0);
  }

  get pageIndex() {
    return this.#pageIndex;
  }

  turnToPage(pageIndex: number, seconds = TURN_SECONDS) {
    if (!this.#pages[pageIndex]) return;
    this.#pageIndex = pageIndex;
    this.scrollTo(pageIndex * this.node.width, seconds);
    this.onPageChange?.(pageIndex);
  }

  #snapToPage() {
    const swipedPages = this.offset / this.node.width - this.#pageIndex;
    const step = Math.abs(swipedPages) > MIN_SWIPE ? Math.sign(swipedPages) : 0;
    const newIndex = this.#pageIndex + step;
    this.turnToPage(this.#pages[newIndex] ? newIndex : this.#pageIndex);
  }
}
