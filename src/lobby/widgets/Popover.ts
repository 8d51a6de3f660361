import { hide, runAction, scaleTo, stopActions } from '#engine/actions';
import { Component } from '#engine/component';
import { quadOut } from '#engine/easing';
import type { Node } from '#engine/node';

const GROWTH_SECONDS = 0.15;

/** A panel that grows out of its button. A tap anywhere closes it. */
export class Popover extends Component {
  static override readonly className: string = 'GrowingPanel';

  /** Covers the whole screen while the panel is open. */
  mask!: Node;
  panel!: Node;

  get isOpen() {
    return this.mask.active;
  }

  openPanel() {
    this.mask.active = true;
    this.panel.active = true;
    this.panel.scale = 0;
    this.#scalePanelTo(1);
  }

  close() {
    this.mask.active = false;
    this.#scalePanelTo(0);
  }

  #scalePanelTo(scale: 0 | 1) {
    const { panel } = this;
    stopActions(panel);
    const scaling = scaleTo(GROWTH_SECONDS, scale, scale, quadOut);
    if (scale) runAction(panel, scaling);
    else runAction(panel, scaling, hide());
  }
}
