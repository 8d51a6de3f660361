import { Component } from './component';

export type ToggleHandler = (toggle: Toggle, data: string) => void;

/** On or off. Writing `isChecked` is silent; a tap and `select` tell the handler. */
export class Toggle extends Component {
  static override readonly className: string = 'Toggle';

  onToggle: ToggleHandler | null = null;
  data = '';
  interactable = true;
  /** Called when the toggle must change its looks. */
  onState: ((toggle: Toggle) => void) | null = null;
  /** Of a group one is on at a time, and a tap on that one does nothing. */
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
    this.onState?.(this);
  }

  select(isChecked = true) {
    this.isChecked = isChecked;
    this.onToggle?.(this, this.data);
  }
}
