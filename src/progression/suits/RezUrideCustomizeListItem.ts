import { getLoanEnd, ownsItem } from '#core/suits/ownership';
import { getSuitItemIds } from '#rules/features/suits';
import type { GameCore } from '#core/GameCore';
import { timeFormats } from '#data/timeFormats';
import { Component } from '#engine/component';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import type { Badge } from '#framework/pieces/badge';
import { formatTimeLeft } from '#framework/util/formatTimeLeft';
import { now } from '#model/now';
import type { LockMark } from './LockMark';

/** What an entry in the list of table designs shows. */
export interface TableDesignEntry {
  readonly designId: number;
  readonly isChosen: boolean;
  readonly isUsed: boolean;
  readonly isNew: boolean;
  /** How many of the design's three items the player does not own. */
  readonly missingItemCount: number;
  /** End of the loan in seconds since the epoch, or 0 if the player has not borrowed the table design. */
  readonly loanEnd: number;
}

export function getTableDesignState(
  gameCore: GameCore,
  designId: number,
): Omit<TableDesignEntry, 'isChosen'> {
  const itemIds = getSuitItemIds(designId);
  const { tableBgId, newCustomIds } = gameCore.userMng!;
  return {
    designId,
    isUsed: tableBgId === itemIds[0],
    isNew: itemIds.some((id, itemKind) => newCustomIds[itemKind] === id),
    missingItemCount: itemIds.filter((id, itemKind) => !ownsItem(gameCore, itemKind, id)).length,
    loanEnd: getLoanEnd(gameCore, designId),
  };
}

/** An entry in the list of all table designs. */
export class RezUrideCustomizeListItem extends Component {
  static override readonly className: string = 'RezUrideCustomizeListItem';

  id = 0;
  background!: Picture;
  scene!: Picture;
  cardBack!: Picture;
  point!: Badge;
  lock!: LockMark;
  useNode!: Node;
  timeBg!: Node;
  timeLabel!: Label;

  show({ designId, isChosen, isUsed, isNew, missingItemCount, loanEnd }: TableDesignEntry) {
    const [sceneId, cardBackId] = getSuitItemIds(designId);
    const isBorrowed = missingItemCount > 0 && loanEnd > 0;
    this.id = designId;
    this.background.frame = isChosen ? 'kit/row-chosen' : 'kit/row';
    this.scene.frame = `outfit/scene-${sceneId}`;
    this.cardBack.frame = `outfit/back-${cardBackId}`;
    this.useNode.active = isUsed;
    this.point.count = isNew ? '!' : 0;
    this.lock.missingItemCount = isBorrowed ? 0 : missingItemCount;
    this.timeBg.active = isBorrowed;
    this.timeLabel.string = formatTimeLeft(loanEnd - now(), timeFormats.short);
  }
}
