import { runtime } from '#data/Config';
import { Button } from '#engine/button';
import { Component } from '#engine/component';
import type { Node } from '#engine/node';
import { page } from '#engine/page';
import { Toggle } from '#engine/toggle';
import { upperLayers } from '../upperLayers';

/**
 * Plays a button's or toggle's click sound. Add this component to the node first so that it receives a tap before the
 * button or toggle changes its state. Uses the global game core because many buttons are created long after their view
 * was set up.
 */
export class ButtonAudio extends Component {
  static override readonly className: string = 'ButtonAudio';

  /** Whether tapping a toggle that is already on also makes a sound. */
  uncheckAudio = false;

  override onAttach() {
    this.node.on('touchend', this.#playClickSound, this);
  }

  #playClickSound() {
    const isAlreadyOn = this.node.getComponent(Toggle)?.isChecked && !this.uncheckAudio;
    const isDisabled = this.node.getComponent(Button)?.interactable === false;
    if (!isAlreadyOn && !isDisabled) upperLayers.tarvel.gameCore?.gameMng.playAudioEffect('popup');
  }
}

const HOVER_COLOR = 0xcccccc;

/** Highlights a button and changes the mouse pointer while the mouse is over it. */
export class ButtonCursor extends Component {
  static override readonly className: string = 'ButtonCursor';

  ignoreToggle = true;
  ignoreMouseUp = false;
  ignoreButtonInteractable = false;
  ignoreColorChange = false;
  hoveredColor = HOVER_COLOR;
  /** Other nodes to highlight, listed separately because a node's colour does not affect its children. */
  needChangeColorChildNodes: Node[] = [];
  hovered = false;
  originalColor = 0xffffff;

  override onLoad() {
    if (runtime.isBrowser) this.node.on('mouseenter', this.#onMouseEnter, this);
  }

  #onMouseEnter() {
    const { node } = this;
    const button = node.getComponent(Button);
    if (this.ignoreToggle && node.getComponent(Toggle)?.isChecked) return;
    if (button?.interactable === false && !this.ignoreButtonInteractable) return;
    if (button && !this.hovered) {
      this.hovered = true;
      this.originalColor = node.color;
      this.#setColor(this.hoveredColor);
    }
    page.cursor = 'pointer';
    node.on('mouseleave', this.#onMouseLeave, this);
    if (!this.ignoreMouseUp) node.on('touchend', this.#onMouseLeave, this);
  }

  #onMouseLeave() {
    if (this.hovered) this.#setColor(this.originalColor);
    this.hovered = false;
    page.cursor = 'default';
    this.node.off('mouseleave', this.#onMouseLeave, this).off('touchend', this.#onMouseLeave, this);
  }

  #setColor(color: number) {
    if (this.ignoreColorChange) return;
    for (const node of [this.node, ...this.needChangeColorChildNodes]) node.color = color;
  }

  override onDisable() {
    if (this.hovered) this.#onMouseLeave();
  }
}
