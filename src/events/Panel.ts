import { call, delay, runAction, scaleTo, stopActions } from '#engine/actions';
import { Component } from '#engine/component';
import type { Node } from '#engine/node';

const GROW_SECONDS = 0.15;

/** A panel in front of an event's view, for example with the rules. It blocks touches on the view behind it. */
export class Panel extends Component {
  static override readonly className: string = 'Panel';

  /** The content, which grows from its centre when the panel opens. The dark background appears right away. */
  body!: Node;

  get isOpen() {
    return this.node.active;
  }

  /** `contentDelay` is the delay in seconds before the content appears, for example while a light effect plays. */
  open(contentDelay = 0) {
    stopActions(this.body);
    this.node.active = true;
    this.body.scale = 0.01;
    runAction(this.body, delay(contentDelay), scaleTo(GROW_SECONDS, 1));
  }

  close(onClosed?: () => void) {
    if (!this.isOpen) return;
    stopActions(this.body);
    runAction(
      this.body,
      scaleTo(GROW_SECONDS, 0.01),
      call(() => {
        this.node.active = false;
        onClosed?.();
      }),
    );
  }
}
