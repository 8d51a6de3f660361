import { headIcon, type FacebookIcon } from '#core/avatars/FacebookIcon';
import type { Label } from '#engine/label';
import { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import { money, type Money } from '#framework/pieces/money';
import { picture } from '#framework/pieces/picture';
import { getSceneTextStyle, sceneText, text } from '#framework/pieces/text';
import { BaseComponent } from '#framework/ui/RootComponent';
import { GameUtils } from '#framework/util/GameUtils';
import type { S2C_Gin_Tour_UserInfo } from '#network/protocol/generated/messages';
import { getReward, type PrizePool } from '#rules/features/tournament';
import { toUser } from './toUser';

export interface RankingEntry {
  readonly userInfo: S2C_Gin_Tour_UserInfo;
  readonly prizePool: PrizePool;
  /** Whether the reward may still change. */
  readonly isEstimated: boolean;
}

/** Maximum number of letters. Longer names are shortened because a smaller font would be hard to read in the list. */
const MAX_NAME_LENGTH = 15;
const MEDALS = ['1st', '2nd', '3rd'];
const OWN_COLORS = { row: 0xfedc82, edge: 0xd98a1c, rank: '#824600' };
const OTHER_COLORS = { rows: [0xcaeaf5, 0xffffff], edge: 0x9d86e0, rank: '#2670BB' };
/** Height of the coloured edge below each row. */
const EDGE_HEIGHT = 4;

/** A player in a tournament ranking. */
export class RezUrideTournamentRankListItem extends BaseComponent {
  static override readonly className: string = 'RezUrideTournamentRankListItem';

  background!: Picture;
  edge!: Picture;
  medal!: Picture;
  rankLabel!: Label;
  HeadIcon!: FacebookIcon;
  nameLabel!: Label;
  scoreLabel!: Label;
  rewardLabel!: Money;
  estimatedTip!: Label;

  /** `index` is the player's position in the ranking, starting at 0. */
  show({ userInfo, prizePool, isEstimated }: RankingEntry, index: number) {
    const { gameMng, userMng } = this.gameCore;
    const user = toUser(userInfo);
    const isMe = user.strTRID === userMng?.myself?.strTRID;
    const score = userInfo.score ?? 0;
    const medal = MEDALS[index];
    this.background.node.color = isMe ? OWN_COLORS.row : OTHER_COLORS.rows[index % 2]!;
    this.edge.node.color = isMe ? OWN_COLORS.edge : OTHER_COLORS.edge;
    this.medal.node.active = !!medal;
    if (medal) this.medal.frame = `icon/${medal}-place-medal`;
    this.rankLabel.string = medal ? '' : String(index + 1);
    const color = isMe ? OWN_COLORS.rank : OTHER_COLORS.rank;
    if (this.rankLabel.style.color !== color) this.rankLabel.style = { ...this.rankLabel.style, color };
    this.HeadIcon.initWithTarvelUser(user);
    this.nameLabel.string = isMe ? 'Your Rank' : GameUtils.formatName(user.strTRName, MAX_NAME_LENGTH);
    this.scoreLabel.string = `Score ${GameUtils.formatNumberWithRules(score)}`;
    this.rewardLabel.amount = getReward(score, index + 1, prizePool, gameMng.catalog.tournamentPoolConfig);
    this.estimatedTip.node.active = isEstimated;
  }
}

/** Returns the width of a row. On phones, the text style `small` is larger and needs more room. */
export const getRowWidth = () => 412 + 8 * (getSceneTextStyle('small').size - 13);

export function rankListItem(): RezUrideTournamentRankListItem {
  const width = getRowWidth();
  const leftEdge = -width / 2;
  const edge = picture('kit/row-white');
  const background = picture('kit/row-white', { y: EDGE_HEIGHT / 2 });
  const medal = picture('', { x: leftEdge + 34, width: 50, height: 50 });
  const rankLabel = text('', 'heading', { x: leftEdge + 34, maxWidth: 50, isCounter: true });
  const avatar = headIcon({ size: 66, x: leftEdge + 98 });
  const textProps = { x: leftEdge + 142, align: 'left', textColor: 'onWhite' } as const;
  const nameLabel = text('', 'name', { ...textProps, y: 14, maxWidth: width - 266 });
  const scoreLabel = text('', 'label', { ...textProps, y: -13, opacity: 190 });
  const rewardProps = { x: -leftEdge - 14, align: 'right', textColor: 'onWhite' } as const;
  const rewardLabel = money('coin', 0, { ...rewardProps, y: 12 });
  const estimatedTip = sceneText('*Estimated Reward', 'small', { ...rewardProps, y: -15, opacity: 170 });
  const node = new Node(
    {},
    edge,
    background,
    medal,
    rankLabel,
    avatar,
    nameLabel,
    scoreLabel,
    rewardLabel,
    estimatedTip,
  );
  node.on('resized', () => {
    edge.node.setSize(node.width, node.height);
    background.node.setSize(node.width, node.height - EDGE_HEIGHT);
  });
  const item = node.addComponent(RezUrideTournamentRankListItem);
  item.edge = edge;
  item.background = background;
  item.medal = medal;
  item.rankLabel = rankLabel;
  item.HeadIcon = avatar;
  item.nameLabel = nameLabel;
  item.scoreLabel = scoreLabel;
  item.rewardLabel = rewardLabel;
  item.estimatedTip = estimatedTip;
  return item;
}
