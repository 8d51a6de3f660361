import { Button } from '#engine/button';
import { Component } from '#engine/component';
import type { Node } from '#engine/node';
import { screen } from '#engine/screen';

interface NetClient {
  removeListenerWithTarget(target: object): void;
}

/** A component that can listen to a network client. Its listeners are removed when the component is destroyed. */
export abstract class VXComponent extends Component {
  static override readonly className: string = 'VXComponent';

  #netClient: NetClient | null = null;

  setNetClient(netClient: NetClient | null) {
    this.#netClient = netClient;
  }

  override onDestroy() {
    this.#netClient?.removeListenerWithTarget(this);
  }
}

/** A simple popup that is added directly to a node, without the UI manager. A tap on its background closes it. */
export class VXPopUpView extends VXComponent {
  static override readonly className: string = 'VXPopUpView';

  imgBg: Node | null = null;
  parentNode: Node | null = null;

  setInitData(_data: unknown) {}

  onAddToCanvas(parent: Node) {
    this.parentNode = parent;
    this.node.setSize(screen.width, screen.height);
    if (this.imgBg && !this.imgBg.getComponent(Button))
      this.imgBg.addComponent(Button).onClick = () => this.onBtnBgClk();
  }

  onBtnBgClk() {
    this.node.destroy();
  }
}
