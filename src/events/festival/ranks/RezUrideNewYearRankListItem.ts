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
 * X positions of the columns, in pixels from the centre of a row. Some columns start at their position, others are
 * centred on it.
 */
export const COLUMNS = { rank: -284, avatar: -208, name: -160, points: 76, prize: 164 };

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
  const rankIcon = picture('', { x: COLUMNS.rank, scale: 0.4 });
  const rankLabel = text('', 'heading', { x: COLUMNS.rank, maxWidth: 64, isCounter: true });
  const avatar = headIcon({ x: COLUMNS.avatar, size: 62 });
  const nameLabel = text('', 'name', { x: COLUMNS.name, align: 'left', maxWidth: 190 });
  const scoreLabel = text('', 'name', { x: COLUMNS.points, align: 'center', isCounter: true });

  const createAmountLabel = () => text('', 'name', { x: 0, align: 'left', isCounter: true });
  const createAmountRow = (icon: string, label: Label, y: number) =>
    layoutRow(
      { x: COLUMNS.prize, y, align: 'left' },
      picture(`icon/${icon}`, { width: 28, height: 28 }),
      label,
    );
  const rewardChipLabel = createAmountLabel();
  const rewardGemLabel = createAmountLabel();
  const rewardChip = createAmountRow('coin', rewardChipLabel, 0);
  const rewardGem = createAmountRow('gem-stone', rewardGemLabel, -16);

  const node = new Node(
    {},
    normalBg,
    myBg,
    rankIcon,
    rankLabel,
    avatar,
    nameLabel,
    scoreLabel,
    rewardChip,
    rewardGem,
  );
  node.on('resized', () => {
    for (const { node: background } of [normalBg, myBg]) background.setSize(node.width, node.height);
  });

  const item = node.addComponent(RezUrideNewYearRankListItem);
  item.normalBg = normalBg;
  item.myBg = myBg;
  item.rankIcon = rankIcon;
  item.rankLabel = rankLabel;
  item.headIcon = avatar;
  item.nameLabel = nameLabel;
  item.scoreLabel = scoreLabel;
  item.rewardChip = rewardChip;
  item.rewardChipLabel = rewardChipLabel;
  item.rewardGem = rewardGem;
  item.rewardGemLabel = rewardGemLabel;
  return item;
}
