import { openFromButton } from '#core/openFromButton';
import type { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import { schedule } from '#engine/schedule';
import type { Touch } from '#engine/touch';
import type { Tip } from '#framework/pieces/tip';
import { BaseComponent } from '#framework/ui/RootComponent';
import type { List } from '#framework/widgets/List';
import { ITarvel } from '#network/ITarvel';
import { findEntries, isOpen, isShown, type EventEntry } from './events';

/** The events that are open, one below the other. */
export class EventStrip extends BaseComponent {
  static override readonly className: string = 'EventStrip';

  list!: List<EventEntry>;
  tip!: Tip;
  /** On the ways to play: what they win for an event. */
  drops: readonly Picture[] = [];
  find = findEntries;

  override initComplete() {
    this.refresh();
    // Whatever an event's messages change is in the player's records, and its end comes without any.
    schedule(this, this.refresh, 1);
    this.gameCore.uiMng.addListener('getAllAct', this, this.refresh);
    this.gameCore.uiMng.addListener('getNewYearAct', this, this.#askForPrize);
  }

  refresh() {
    const player = ITarvel.getCurPlayer();
    const before = this.list.data;
    this.list.data = player ? this.find(player).filter(isShown) : [];
    this.#showDrop();
    const isRank = ({ name }: EventEntry) => name === 'rank';
    if (before.some(isRank) && !this.list.data.some(isRank)) this.#askForPrize();
  }

  /** Of several events that games win something for, the last one shows it. */
  #showDrop() {
    const event = this.list.data.findLast((entry) => entry.drop && isOpen(entry));
    const item = event?.drop;
    this.drops.forEach((drop, way) => {
      drop.node.active = !!item && way < (event?.ways ?? Infinity);
      if (item) drop.frame = `drop/${item}`;
    });
  }

  /** What the ranks have brought shows by itself. */
  #askForPrize() {
    if (ITarvel.getCurPlayer()?.festivalProfile.newYearState.isEnd) ITarvel.sendMsg('newYearRewardPop');
  }

  onEntryClk(entry: EventEntry, button: Node, touch: Touch) {
    const player = ITarvel.getCurPlayer();
    if (!player) return;
    const { level = 0, view } = entry;
    if (player.nLevel < level) this.tip.tell(`Level ${level} to unlock!`, touch);
    else if (entry.open && isOpen(entry)) entry.open(this.gameCore);
    else if (view && isOpen(entry)) openFromButton(this.gameCore, view, button);
    else this.refresh();
  }
}
