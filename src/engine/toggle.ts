import { Component } from './component';

export type ToggleHandler = (toggle: Toggle, data: string) => void;

/** A control that is on or off. Taps and `select` call `onToggle`, but setting `isChecked` does not. */
export class Toggle extends Component {
  static override readonly className: string = 'Toggle';

  onToggle: ToggleHandler | null = null;
  data = '';
  interactable = true;
  /** Called when the toggle is turned on or off, to update its look. */
  onStateChange: ((toggle: Toggle) => void) | null = null;
  /** The group that this toggle belongs to. Only one toggle in a group can be on, and tapping that one does nothing. */
  group: Toggle[] | null = null;

  #isChecked = false;

  override onAttach() {
    this.node.isControl = true;
    this.node
      .on('touchstart', (touch) => touch.stop())
      .on('touchend', (touch) => {
        touch.stop();
        const mustStayOn = this.group !== null && this.#isChecked;
        if (this.interactable && !mustStayOn) this.select(!this.#isChecked);
      });
  }

  get isChecked() {
    return this.#isChecked;
  }
  set isChecked(isChecked) {
    if (isChecked) this.#uncheckOthers();
    if (isChecked === this.#isChecked) return;
    this.#isChecked = isChecked;
    this.onStateChange?.(this);
  }

  #uncheckOthers() {
    for (const toggle of this.group ?? []) if (toggle !== this) toggle.isChecked = false;
  }

  select(isChecked = true) {
    this.isChecked = isChecked;
    this.onToggle?.(this, this.data);
  }
}
