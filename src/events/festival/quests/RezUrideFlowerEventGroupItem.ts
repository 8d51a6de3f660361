import { REWARD } from '#data/rewards';
import { Component } from '#engine/component';
import { Node } from '#engine/node';
import { loadPictures } from '#engine/pictures';
import type { Prize } from '#core/rewards/prizes';
import { layoutRow } from '#framework/pieces/layoutRow';
import { fitInto, picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { QUEST_STATE } from '#rules/events/quests';
import type { QuestGroup } from '#model/events/XmasProfile';
import { toQuestPrize } from './questPrize';

const { LOCKED, COMPLETE, CLAIMED } = QUEST_STATE;

const MAX_TILE_WIDTH = 112;
/** Width available for a group's rewards beside the vine, in pixels. */
const REWARDS_WIDTH = 192;

function rewardTile({ picture: pictureName, text: amount }: Prize, width: number): Node {
  const image = picture(pictureName, { anchorY: 0 });
  fitInto(image.node, { width, height: width }, Infinity);
  const amountTag = picture('kit/counter', { y: -8, width: width - 16, height: 28 });
  amountTag.node.add(text(amount, 'label', { textColor: 'plain' }));
  return new Node({ width }, image, amountTag);
}

/** The rewards for a group of tasks, shown beside the vine in the flower quest. */
export class RezUrideFlowerEventGroupItem extends Component {
  static override readonly className: string = 'RezUrideFlowerEventGroupItem';

  prizes!: Node;
  lockNode!: Node;
  claimedNode!: Node;
  /** Light behind rewards that the player can claim. */
  starNode!: Node;

  setTask({ state, reward }: QuestGroup) {
    // Few quests have card backs as rewards, so load their pictures only when needed.
    if (reward.some(({ type }) => type === REWARD.CARD_BACK)) loadPictures('outfits-more').catch(() => {});
    const prizes = reward.flatMap((entry) => toQuestPrize(entry) ?? []);
    const width = Math.min(MAX_TILE_WIDTH, REWARDS_WIDTH / prizes.length);
    for (const oldTile of [...this.prizes.children]) oldTile.destroy();
    this.prizes.add(layoutRow({}, ...prizes.map((prize) => rewardTile(prize, width))));
    this.lockNode.x = this.claimedNode.x = (width * prizes.length) / 2;
    this.lockNode.active = state === LOCKED;
    this.claimedNode.active = state === CLAIMED;
    this.starNode.active = state === COMPLETE;
  }
}
