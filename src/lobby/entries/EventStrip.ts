import { schedule } from '#engine/schedule';
import type { Touch } from '#engine/touch';
import type { Tip } from '#framework/pieces/tip';
import { BaseComponent } from '#framework/ui/RootComponent';
import type { List } from '#framework/widgets/List';
import { ITarvel } from '#network/ITarvel';
import { eventEntries, isShown, type EventEntry } from './events';

/** The events that are open, one below the other. */
export class EventStrip extends BaseComponent {
  static override readonly className: string = 'EventStrip';

  list!: List<EventEntry>;
  tip!: Tip;
  entries = eventEntries;

  override initComplete() {
    this.refresh();
    // Whatever an event's messages change is in the player's records, and its end comes without any.
    schedule(this, this.refresh, 1);
  }

  refresh() {
    const player = ITarvel.getCurPlayer();
    this.list.data = player ? this.entries.filter((entry) => isShown(entry, player)) : [];
  }

  onEntryClk(entry: EventEntry, touch: Touch) {
    const player = ITarvel.getCurPlayer();
    if (!player) return;
    const { level = 0 } = entry;
    const screen = entry.screen(player);
    if (player.nLevel < level) this.tip.tell(`Level ${level} to unlock!`, touch);
    else if (screen && isShown(entry, player)) this.gameCore.uiMng.openUI(screen);
    else this.refresh();
  }
}
