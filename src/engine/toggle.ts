import { Component } from './component';

export type ToggleHandler = (toggle: Toggle, data: string) => void;

/** A control that is on or off. Taps and `select` call `onToggle`, but setting `isChecked` does not. */
export class Toggle extends Component {
  static override readonly className: string = 'Toggle';

  onToggle: ToggleHandler | null = null;
  data = '';
  interactable = true;
  /** Called when the toggle was turned on or off, so that its look can be updated. */
  onStateChange: ((toggle: Toggle) => void) | null = null;
  /** Toggles of which only one can be on, including this one. A tap on that one does nothing. */
  group: Toggle[] | null = null;

  #isChecked = false;

  override onAttach() {
    this.node.isControl = true;
    this.node
      .on('touchstart', (touch) => touch.stop())
      .on('touchend', (touch) => {
        touch.stop();
        if (this.interactable && !(this.group && this.#isChecked)) this.select(!this.#isChecked);
      });
  }

  get isChecked() {
    return this.#isChecked;
  }
  set isChecked(isChecked) {
    if (isChecked && this.group) for (const other of this.group) if (other !== this) other.isChecked = false;
    if (isChecked === this.#isChecked) return;
    this.#isChecked = isChecked;
    this.onStateChange?.(this);
  }

  select(isChecked = true) {
    this.isChecked = isChecked;
    this.onToggle?.(this, this.data);
  }
}
