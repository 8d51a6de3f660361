import { make, type Node } from '#engine/node';
import { Picture } from '#engine/picture';
import { ScrollView } from '#engine/scroll';

/** A place in a list. It shows one entry after the other: what has left the view comes in again at its other end. */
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

/** A list of any length, with no more rows than fit into view. Each row gets the size of its place. */
export class List<T> extends ScrollView {
  static override readonly className: string = 'List';

  /** Needed to show anything; data may come before it. */
  makeRow: (() => ListRow<T>) | null = null;
  /** Of a row, along the list. */
  size = 62;
  /** Between rows, and around all of them. */
  gap = 12;
  margin = 0;
  /** How many stand side by side. */
  columns = 1;

  #data: readonly T[] = [];
  /** An entry belongs to the place that its index leads to, counted round and round. */
  readonly #places: Place<T>[] = [];
  #fades: Node[] = [];

  get data() {
    return this.#data;
  }
  /** Shows all rows anew. The list stays where it is as long as there are entries. */
  set data(data) {
    this.#data = data;
    this.#renew();
  }

  /** The row that shows an entry now. */
  rowOf(index: number): ListRow<T> | null {
    const place = this.#places.find((place) => place.index === index);
    return place?.row.node.active ? place.row : null;
  }

  /** Brings an entry to the middle of the view. */
  scrollToEntry(index: number, seconds = 0) {
    this.scrollTo(this.#startOf(index) + (this.size - this.length) / 2, seconds);
  }

  /** Where the list goes on, its ends fade into these colours: those of what lies behind it. */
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

  /** Runs whenever the list moves, so it makes nothing new but rows that never were. */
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
