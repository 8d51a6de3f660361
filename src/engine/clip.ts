import { Graphics } from 'pixi.js';
import { Component } from './component';

/** Shows of its node's children only what lies inside its rectangle; touches outside pass by as well. */
export class Clip extends Component {
  static override readonly className: string = 'Clip';

  readonly #mask = new Graphics();

  override onAttach() {
    const { node } = this;
    node.isClipping = true;
    node.view.addChild(this.#mask);
    node.view.mask = this.#mask;
    node.on('resized', this.#fit, this);
    this.#fit();
  }

  #fit() {
    const { left, bottom, width, height } = this.node;
    this.#mask
      .clear()
      .rect(left, -bottom - height, width, height)
      .fill(0xffffff);
  }
}
