import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { schedule } from '#engine/schedule';
import type { Badge } from '#framework/pieces/badge';
import { BaseComponent } from '#framework/ui/RootComponent';
import { ITarvel } from '#network/ITarvel';
import type { BottomBarEntry } from './bottomBarEntries';

const MAX_ENTRY_WIDTH = 150;
const LABEL_MARGIN = 6;

interface BarItem {
  readonly entry: BottomBarEntry;
  readonly node: Node;
  readonly label: Label;
  readonly badge: Badge;
  /** Separates this entry from the previous one. */
  readonly separator: Node;
}

/** The lobby's bottom bar. Shows the available entries, centred side by side. */
export class BottomBar extends BaseComponent {
  static override readonly className: string = 'FootBar';

  items: readonly BarItem[] = [];
  availableWidth = 0;

  override initComplete() {
    this.updateItems();
    schedule(this, this.updateItems, 1);
    this.gameCore.uiMng.addListener('getAllAct', this, this.updateItems);
  }

  updateItems() {
    const player = ITarvel.getCurPlayer();
    if (!player) return;
    for (const { entry, node, badge } of this.items) {
      node.active = entry.isOpen?.(player) ?? true;
      badge.count = entry.hasNews?.(player) ? '!' : 0;
    }
    this.arrangeItems();
  }

  arrangeItems() {
    const shownItems = this.items.filter(({ node }) => node.active);
    const itemWidth = Math.min(MAX_ENTRY_WIDTH, this.availableWidth / shownItems.length);
    this.node.width = itemWidth * shownItems.length;
    shownItems.forEach(({ node, label, separator }, index) => {
      node.width = itemWidth;
      node.x = (index - (shownItems.length - 1) / 2) * itemWidth;
      label.maxWidth = itemWidth - 2 * LABEL_MARGIN;
      separator.x = -itemWidth / 2;
      separator.active = index > 0;
    });
  }
}
