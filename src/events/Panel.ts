import { call, delay, runAction, scaleTo, stopActions } from '#engine/actions';
import { Component } from '#engine/component';
import type { Node } from '#engine/node';

const GROWTH = 0.15;

/** Lies over an event's view until it is closed. What lies below hears nothing meanwhile. */
export class Panel extends Component {
  static override readonly className: string = 'Panel';

  /** Grows out of its middle, while the dark behind it is there at once. */
  body!: Node;

  get isOpen() {
    return this.node.active;
  }

  /** After so many seconds, in which something else has its moment. */
  open(wait = 0) {
    stopActions(this.body);
    this.node.active = true;
    this.body.scale = 0.01;
    runAction(this.body, delay(wait), scaleTo(GROWTH, 1));
  }

  close(onClosed?: () => void) {
    if (!this.isOpen) return;
    stopActions(this.body);
    runAction(
      this.body,
      scaleTo(GROWTH, 0.01),
      call(() => {
        this.node.active = false;
        onClosed?.();
      }),
    );
  }
}
