import { hide, runAction, scaleTo, stopActions } from '#engine/actions';
import { Component } from '#engine/component';
import { quadOut } from '#engine/easing';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { LocalStorage } from '#framework/util/LocalStorage';
import type { Help } from './variants';

const GROWTH = 0.15;
const FRAME = 84;

/** Grows out of its button. A tap anywhere puts it away. */
export class GrowingPanel extends Component {
  static override readonly className: string = 'GrowingPanel';

  /** Lies over the whole screen while the panel is open. */
  mask!: Node;
  panel!: Node;

  get isOpen() {
    return this.mask.active;
  }

  grow() {
    this.mask.active = this.panel.active = true;
    this.panel.scale = 0;
    this.#scaleTo(1);
  }

  close() {
    this.mask.active = false;
    this.#scaleTo(0);
  }

  #scaleTo(scale: 0 | 1) {
    const { panel } = this;
    stopActions(panel);
    const grow = scaleTo(GROWTH, scale, scale, quadOut);
    if (scale) runAction(panel, grow);
    else runAction(panel, grow, hide());
  }
}

/** Explains a way to play. */
export class HelpPanel extends GrowingPanel {
  static override readonly className: string = 'HelpPanel';

  titleLabel!: Label;
  textLabel!: Label;

  open(title: string, { text }: Help) {
    this.titleLabel.string = title;
    this.textLabel.string = text;
    this.panel.height = this.textLabel.node.height + FRAME;
    this.grow();
  }

  /** Answers whether it had to be. */
  openOnce(title: string, help: Help): boolean {
    if (LocalStorage.getLocalData(help.key) === '1') return false;
    LocalStorage.saveLocalData(help.key, true);
    this.open(title, help);
    return true;
  }
}
