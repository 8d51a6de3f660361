import { lentUntil, ownsItem } from '#core/outfit/owns';
import { getSuitId } from '#core/outfit/suits';
import type { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import { BaseComponent } from '#framework/ui/RootComponent';
import type { LockMark } from './LockMark';

/** By the item's place in its suit: its pictures, and where the player has the one that he wears. */
const KINDS = [
  { pictures: 'scene', worn: 'tableBgId' },
  { pictures: 'back', worn: 'cardBgId' },
  { pictures: 'effect', worn: 'ginEffectId' },
] as const;

/** The table, the card back or the gin effect of the suit that is shown. */
export class RezUrideCustomizeInnerItem extends BaseComponent {
  static override readonly className: string = 'RezUrideCustomizeInnerItem';

  /** Its place in the suit. */
  typeId!: number;
  bg!: Picture;
  usedNode!: Node;
  newNode!: Node;
  lock!: LockMark;

  setItemId(id: number) {
    const { gameCore, typeId } = this;
    const { pictures, worn } = KINDS[typeId]!;
    const isOpen = ownsItem(gameCore, typeId, id) || !!lentUntil(gameCore, getSuitId(typeId, id));
    this.bg.frame = `outfit/${pictures}-${id}`;
    this.lock.missing = isOpen ? 0 : 3;
    this.usedNode.active = isOpen && gameCore.userMng?.[worn] === id;
  }
}
