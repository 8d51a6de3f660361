import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { schedule } from '#engine/schedule';
import type { Badge } from '#framework/pieces/badge';
import { BaseComponent } from '#framework/ui/RootComponent';
import { ITarvel } from '#network/ITarvel';
import type { FootEntry } from './footEntries';

const WIDEST = 150;
const SIDE = 6;

interface Part {
  readonly entry: FootEntry;
  readonly node: Node;
  readonly label: Label;
  readonly badge: Badge;
  /** Separates this entry from the previous one. */
  readonly line: Node;
}

/** The lobby's bottom bar. Shows the entries that are available, centred side by side. */
export class FootBar extends BaseComponent {
  static override readonly className: string = 'FootBar';

  parts: readonly Part[] = [];
  room = 0;

  override initComplete() {
    this.refresh();
    schedule(this, this.refresh, 1);
    this.gameCore.uiMng.addListener('getAllAct', this, this.refresh);
  }

  refresh() {
    const player = ITarvel.getCurPlayer();
    if (!player) return;
    for (const { entry, node, badge } of this.parts) {
      node.active = entry.isOpen?.(player) ?? true;
      badge.count = entry.hasNews?.(player) ? '!' : 0;
    }
    this.arrange();
  }

  arrange() {
    const shown = this.parts.filter(({ node }) => node.active);
    const step = Math.min(WIDEST, this.room / shown.length);
    this.node.width = step * shown.length;
    shown.forEach(({ node, label, line }, index) => {
      node.width = step;
      node.x = (index - (shown.length - 1) / 2) * step;
      label.room = step - 2 * SIDE;
      line.x = -step / 2;
      line.active = index > 0;
    });
  }
}
