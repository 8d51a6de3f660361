import { Button } from '#engine/button';
import { Component } from '#engine/component';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Prefab } from '#engine/prefab';

type Value = string | number;

export class DropDownMenuItem extends Component {
  static override readonly className: string = 'DropDownMenuItem';

  label!: Label;
  /** Shows on the chosen row. */
  mark!: Node;
}

/** One of several values: a tap shows them all, a tap on one chooses it. */
export class DropDownMenu extends Component {
  static override readonly className: string = 'DropDownMenu';

  /** Shows the chosen text. */
  label!: Label;
  list!: Node;
  /** Its root has a `DropDownMenuItem`, and the height of a row. */
  itemPrefab!: Prefab;
  /** What to show for each value; a value without a text stands for itself. */
  texts: readonly string[] = [];

  #data: readonly Value[] = [];
  #chosen = 0;

  override onAttach() {
    this.node.addComponent(Button).onClick = () => (this.list.active = !this.list.active);
  }

  get selectedDataValue() {
    return this.#data[this.#chosen];
  }

  /** The first is chosen until the player takes another. */
  set data(values: readonly Value[]) {
    this.#data = values;
    this.list.removeAllChildren();
    values.forEach((_, index) => {
      const row = this.itemPrefab();
      row.y = -(index + 0.5) * row.height;
      row.addComponent(Button).onClick = () => this.#choose(index);
      this.list.addChild(row);
    });
    this.#choose(0);
  }

  #choose(chosen: number) {
    this.#chosen = chosen;
    this.label.string = this.#textOf(chosen);
    this.list.getComponentsBelow(DropDownMenuItem).forEach(({ label, mark }, index) => {
      label.string = this.#textOf(index);
      mark.active = index === chosen;
    });
    this.list.active = false;
  }

  #textOf = (index: number) => this.texts[index] ?? String(this.#data[index] ?? '');
}
