import { Button } from '#engine/button';
import { Component } from '#engine/component';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Prefab } from '#engine/prefab';

type Value = string | number;

export class DropDownMenuItem extends Component {
  static override readonly className: string = 'DropDownMenuItem';

  label!: Label;
  /** Visible only in the row of the selected value. */
  selectionMark!: Node;
}

/**
 * A menu that shows the selected value. Tapping it opens the list of all values, where the player can tap a row to
 * select its value.
 */
export class DropDownMenu extends Component {
  static override readonly className: string = 'DropDownMenu';

  label!: Label;
  list!: Node;
  /** Creates a row. Its root node needs a height and a `DropDownMenuItem`. */
  itemPrefab!: Prefab;
  /** Text for each value, by index. Values without a text are shown as they are. */
  texts: readonly string[] = [];

  #data: readonly Value[] = [];
  #selectedIndex = 0;

  override onAttach() {
    this.node.addComponent(Button).onClick = () => (this.list.active = !this.list.active);
  }

  get selectedDataValue() {
    return this.#data[this.#selectedIndex];
  }

  /** Sets the values and selects the first one. */
  set data(values: readonly Value[]) {
    this.#data = values;
    this.list.removeAllChildren();
    values.forEach((_, index) => {
      const row = this.itemPrefab();
      row.y = -(index + 0.5) * row.height;
      row.addComponent(Button).onClick = () => this.#selectValue(index);
      this.list.addChild(row);
    });
    this.#selectValue(0);
  }

  #selectValue(selectedIndex: number) {
    this.#selectedIndex = selectedIndex;
    this.label.string = this.#getText(selectedIndex);
    this.list.getComponentsBelow(DropDownMenuItem).forEach(({ label, selectionMark }, index) => {
      label.string = this.#getText(index);
      selectionMark.active = index === selectedIndex;
    });
    this.list.active = false;
  }

  #getText = (index: number) => this.texts[index] ?? String(this.#data[index] ?? '');
}
