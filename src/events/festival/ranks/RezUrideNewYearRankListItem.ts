import { headIcon, type FacebookIcon } from '#core/avatars/FacebookIcon';
import type { Label } from '#engine/label';
import { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import { layoutRow } from '#framework/pieces/layoutRow';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { BaseComponent } from '#framework/ui/RootComponent';
import { GameUtils } from '#framework/util/GameUtils';
import type { TarvelUser } from '#model/TarvelUser';
import { ITarvel } from '#network/ITarvel';
import { getMedalPicture, formatCoins } from './prizes';

export interface RankEntry {
  readonly rank: number;
  readonly user: TarvelUser;
  readonly score: number;
}

const MAX_NAME_LENGTH = 12;
const TEXT_COLOR = '#A42270';
const BACKGROUND_COLORS = { best: 0xfff0cc, others: 0xeee4ff };

/**
 * Horizontal positions of the columns, in pixels from the centre of a row. Some columns start there, and others are
 * centred.
 */
export const COLUMNS = { rank: -284, face: -208, name: -160, points: 76, prize: 164 };

/** A row of the ranking with a player's rank, points and prize. */
export class RezUrideNewYearRankListItem extends BaseComponent {
  static override readonly className: string = 'RezUrideNewYearRankListItem';

  normalBg!: Picture;
  myBg!: Picture;
  rankIcon!: Picture;
  rankLabel!: Label;
  headIcon!: FacebookIcon;
  nameLabel!: Label;
  scoreLabel!: Label;
  rewardChip!: Node;
  rewardChipLabel!: Label;
  rewardGem!: Node;
  rewardGemLabel!: Label;

  show({ rank, user, score }: RankEntry) {
    const isMe = user.strTRID === ITarvel.getCurPlayer()?.strTRID;
    this.normalBg.node.active = !isMe;
    this.normalBg.node.color = getMedalPicture(rank) ? BACKGROUND_COLORS.best : BACKGROUND_COLORS.others;
    this.myBg.node.active = isMe;
    const color = isMe ? '#FFFFFF' : TEXT_COLOR;
    for (const label of [
      this.rankLabel,
      this.nameLabel,
      this.scoreLabel,
      this.rewardChipLabel,
      this.rewardGemLabel,
    ])
      if (label.style.color !== color) label.style = { ...label.style, color };
    this.headIcon.initWithTarvelUser(user);
    this.nameLabel.string = GameUtils.formatName(user.strTRName, MAX_NAME_LENGTH);
    this.scoreLabel.string = String(score);
    this.rank = rank;
  }

  /** Shows the rank and its prize. 0 means that the player has no rank. */
  set rank(rank: number) {
    const medal = getMedalPicture(rank);
    this.rankIcon.node.active = medal !== null;
    if (medal) this.rankIcon.frame = medal;
    this.rankLabel.string = medal || !rank ? '' : GameUtils.formatNumberWithRules(rank);
    const { chips, gem } = ITarvel.getCurPlayer()!.festivalProfile.newYearState.getRankReward(rank);
    this.rewardChipLabel.string = formatCoins(chips);
    this.rewardGemLabel.string = String(gem);
    this.rewardGem.active = gem > 0;
    this.rewardChip.y = gem > 0 ? 16 : 0;
  }
}

export function rankListItem(): RezUrideNewYearRankListItem {
  const normalBg = picture('kit/row-white');
  const myBg = picture('kit/row-chosen');
  const label = (x: number, align: 'left' | 'center' = 'center') =>
    text('', 'name', { x, align, isCounter: true });
  const rewardChipLabel = label(0, 'left');
  const rewardGemLabel = label(0, 'left');
  const worth = (icon: string, amount: Label, y = 0) =>
    layoutRow(
      { x: COLUMNS.prize, y, align: 'left' },
      picture(`icon/${icon}`, { width: 28, height: 28 }),
      amount,
    );
  const parts = {
    normalBg,
    myBg,
    rankIcon: picture('', { x: COLUMNS.rank, scale: 0.4 }),
    rankLabel: text('', 'heading', { x: COLUMNS.rank, room: 64, isCounter: true }),
    headIcon: headIcon({ x: COLUMNS.face, size: 62 }),
    nameLabel: text('', 'name', { x: COLUMNS.name, align: 'left', room: 190 }),
    scoreLabel: label(COLUMNS.points),
    rewardChip: worth('coin', rewardChipLabel),
    rewardGem: worth('gem-stone', rewardGemLabel, -16),
  };
  const node = new Node({}, ...Object.values(parts));
  node.on('resized', () => {
    for (const { node: ground } of [normalBg, myBg]) ground.setSize(node.width, node.height);
  });
  return Object.assign(node.addComponent(RezUrideNewYearRankListItem), parts, {
    rewardChipLabel,
    rewardGemLabel,
  });
}
