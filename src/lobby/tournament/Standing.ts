import { Component } from '#engine/component';
import type { Label } from '#engine/label';
import { Node, type NodeProps } from '#engine/node';
import { money, type Money } from '#framework/pieces/money';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { GameUtils } from '#framework/util/GameUtils';

const GAP = 12;

interface StandingValues {
  /** 0 if the player has no rank: only the top 100 players have one. */
  readonly rank: number;
  readonly score: number;
  /** The coins that the player would win if the tournament ended now. */
  readonly reward: number;
}

function formatRank(rank: number, score: number) {
  if (rank) return `NO.${rank}`;
  return score ? 'NO.100+' : '----';
}

/** Shows the player's rank, score and expected reward in a tournament. */
export class Standing extends Component {
  static override readonly className: string = 'Standing';

  rankLabel!: Label;
  scoreLabel!: Label;
  rewardLabel!: Money;

  show({ rank, score, reward }: StandingValues) {
    this.rankLabel.string = formatRank(rank, score);
    this.scoreLabel.string = GameUtils.formatNumberWithRules(score);
    this.rewardLabel.amount = reward;
  }
}

type Size = Record<'width' | 'height', number>;

export function standingPanel({ width, height, ...props }: NodeProps & Size): Standing {
  const valueProps = { x: width / 2 - 20, align: 'right' } as const;
  const rankLabel = text('', 'heading', valueProps);
  const scoreLabel = text('', 'heading', { ...valueProps, isCounter: true });
  const rewardLabel = money('coin', 0, { look: 'heading', textColor: 'amount', ...valueProps });
  const rows = [
    ['Your Rank', rankLabel],
    ['YOUR SCORE', scoreLabel],
    ['Estimated Reward', rewardLabel],
  ] as const;
  const rowHeight = (height + GAP) / rows.length - GAP;
  const node = new Node(
    props,
    ...rows.map(([title, value], index) =>
      picture(
        'kit/row',
        { y: (1 - index) * (rowHeight + GAP), width, height: rowHeight },
        text(title, 'label', { x: 20 - width / 2, align: 'left', textColor: 'second', usesTitleCase: true }),
        value,
      ),
    ),
  );
  const view = node.addComponent(Standing);
  view.rankLabel = rankLabel;
  view.scoreLabel = scoreLabel;
  view.rewardLabel = rewardLabel;
  return view;
}
