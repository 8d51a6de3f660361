import { make, type Node } from '#engine/node';
import { Picture } from '#engine/picture';
import { ScrollView } from '#engine/scroll';

/** A row of a list. It shows one entry at a time: when it leaves the view, it is reused for another entry. */
export interface ListRow<T> {
  readonly node: Node;
  show(entry: T, index: number): void;
}

interface Place<T> {
  readonly row: ListRow<T>;
  index: number;
}

const NOWHERE = -1;
const FADE = 24;

/** A scrolling list of any length. It creates only as many rows as fit into view, and sets their size. */
export class List<T> extends ScrollView {
  static override readonly className: string = 'List';

  /** Creates a row. Without it the list shows nothing, but `data` can be set earlier. */
  makeRow: (() => ListRow<T>) | null = null;
  /** Height of a row, or its width in a horizontal list. */
  size = 62;
  /** Space between rows (`gap`), and around all rows (`margin`). */
  gap = 12;
  margin = 0;
  /** Number of entries next to each other, across the scroll direction. */
  columns = 1;

  #data: readonly T[] = [];
  /** The reused rows. Entries are assigned to them in turn, starting again with the first row after the last. */
  readonly #places: Place<T>[] = [];
  #fades: Node[] = [];

  get data() {
    return this.#data;
  }
  /** Updates all rows. The scroll position stays the same, unless the new list is too short for it. */
  set data(data) {
    this.#data = data;
    this.#renew();
  }

  /** Returns the row that currently shows an entry, or null if the entry has no row. */
  rowOf(index: number): ListRow<T> | null {
    const place = this.#places.find((place) => place.index === index);
    return place?.row.node.active ? place.row : null;
  }

  /** Scrolls an entry to the middle of the view. */
  scrollToEntry(index: number, seconds = 0) {
    this.scrollTo(this.#startOf(index) + (this.size - this.length) / 2, seconds);
  }

  /** Fades the ends of the list into these colours where more entries follow. Pass the colours of the background. */
  setFade(start: number, end = start) {
    for (const fade of this.#fades) fade.destroy();
    this.#fades = [start, end].map((color) => {
      const fade = make(Picture, { color, zOrder: 1 });
      fade.frame = 'kit/fade';
      return this.node.addChild(fade.node);
    });
    this.fit();
  }

  get #step() {
    return this.size + this.gap;
  }

  #startOf(index: number) {
    return this.margin + Math.floor(index / this.columns) * this.#step;
  }

  protected override fit() {
    super.fit();
    const { node, border, margin, axis } = this;
    const isVertical = axis === 'vertical';
    const across = (isVertical ? node.width : node.height) - 2 * (border + margin);
    const middle = ((isVertical ? node.height : node.width) - FADE) / 2 - border;
    this.#fades.forEach((fade, index) => {
      const side = index ? -1 : 1;
      fade.setSize(across, FADE);
      fade.angle = (index ? 180 : 0) + (isVertical ? 0 : 90);
      if (isVertical)
        fade.setPosition(node.left + node.width / 2, node.bottom + node.height / 2 + side * middle);
      else fade.setPosition(node.left + node.width / 2 - side * middle, node.bottom + node.height / 2);
    });
    this.#renew();
  }

  protected override moved() {
    this.#fill();
    super.moved();
  }

  #renew() {
    const lines = Math.ceil(this.#data.length / this.columns);
    const length = Math.max(0, lines * this.#step - this.gap) + 2 * this.margin;
    for (const place of this.#places) place.index = NOWHERE;
    if (this.axis === 'vertical') this.content.height = length;
    else this.content.width = length;
    this.#fill();
  }

  /** Called whenever the list moves, so it creates nothing except missing rows. */
  #fill() {
    const { makeRow } = this;
    if (!makeRow) return;
    const places = this.#places;
    const count = (Math.ceil(this.length / this.#step) + 1) * this.columns;
    while (places.length > count) places.pop()!.row.node.destroy();
    while (places.length < Math.min(count, this.#data.length)) {
      const row = makeRow();
      this.content.addChild(row.node);
      places.push({ row, index: NOWHERE });
    }
    const first = Math.max(0, Math.floor((this.offset - this.margin) / this.#step)) * this.columns;
    for (let at = 0; at < places.length; at++) {
      const index = first + ((at - (first % count) + count) % count);
      if (places[at]!.index !== index) this.#show(places[at]!, index);
    }
    this.#fadeEnds();
  }

  #show(place: Place<T>, index: number) {
    const { node } = place.row;
    place.index = index;
    node.active = index < this.#data.length;
    if (!node.active) return;
    const { columns, gap, margin, size } = this;
    const isVertical = this.axis === 'vertical';
    const across = ((isVertical ? this.window.width : this.window.height) - 2 * margin + gap) / columns;
    const side = margin + (index % columns) * across + (across - gap) / 2;
    const way = this.#startOf(index) + size / 2;
    if (isVertical) node.setSize(across - gap, size);
    else node.setSize(size, across - gap);
    node.setPosition(isVertical ? side : way, isVertical ? -way : -side);
    place.row.show(this.#data[index]!, index);
  }

  #fadeEnds() {
    const [start, end] = this.#fades;
    if (!start || !end) return;
    const opacity = (hidden: number) => 255 * Math.min(Math.max(hidden / FADE, 0), 1);
    start.opacity = opacity(this.offset);
    end.opacity = opacity(this.maxOffset - this.offset);
  }
}
