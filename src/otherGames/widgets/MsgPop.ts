import { EmojiCode } from '#data/EmojiCode';
import { Component } from '#engine/component';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import { scheduleOnce } from '#engine/schedule';

declare module '#engine/node' {
  interface NodeEvents {
    'node-removed': [];
  }
}

const DISPLAY_SECONDS = 3;
const MAX_WIDTH = 300;
const MARGIN = 16;

export interface Bubble {
  readonly node: Node;
  readonly label: Label;
  readonly emoji: Picture;
}

/** A speech bubble that shows a chat message for a few seconds. */
export class MsgPop extends Component {
  static override readonly className: string = 'MsgPop';

  publicBubble!: Bubble;
  privateBubble!: Bubble;
  /** Picture of each emoji, in the order of `EmojiCode`. */
  emojiFrames: readonly string[] = [];

  setPopText(text: string, isPrivate: boolean) {
    this.publicBubble.node.active = !isPrivate;
    this.privateBubble.node.active = isPrivate;
    const { node, label, emoji } = isPrivate ? this.privateBubble : this.publicBubble;
    const picture = this.emojiFrames[EmojiCode.indexOf(text)];
    label.style = { ...label.style, wrapWidth: MAX_WIDTH - 2 * MARGIN };
    label.string = picture ? '' : text;
    emoji.frame = picture ?? '';
    const content = picture ? emoji.node : label.node;
    node.setSize(Math.min(content.width + 2 * MARGIN, MAX_WIDTH), content.height + 2 * MARGIN);
    scheduleOnce(this, this.#removeBubble, DISPLAY_SECONDS);
  }

  #removeBubble() {
    this.node.destroy();
  }

  override onDestroy() {
    this.node.emit('node-removed');
  }
}
