import { make, Node, type NodeProps } from '#engine/node';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { pokerCard } from '#game/hand/RezUridePokerCard';
import { TableInfo } from '#game/table/widgets/TableInfo';

const VALUE = { y: -36 };

const title = (string: string) => text(string, 'second', { y: -12, ink: 'onFelt' });

/** The terms of the game between the piles, and above them the upcard where it goes on to count. */
export function tableInfo(props: NodeProps): TableInfo {
  const view = make(TableInfo, props);
  view.node.add(
    picture('kit/plate', { width: 248, height: 124 }),
    (view.labelGameMode = text('', 'heading', { y: 40 })),
    (view.labelPoint = text('', 'second', { y: 16, ink: 'amount', room: 230 })),
    (view.knock = new Node({}, title('KNOCK AT'), (view.labelKnock = text('', 'heading', VALUE)))),
    (view.bet = new Node(
      {},
      (view.labelBetTitle = title('')),
      (view.coin = picture('icon/coin', { ...VALUE, width: 24, height: 24 })),
      (view.labelBet = text('', 'heading', VALUE)),
    )),
    (view.upCardPanel = picture(
      'kit/plate',
      { y: 104, width: 124, height: 76 },
      text('UPCARD', 'small', { x: -24, ink: 'onFelt' }),
      (view.upCardSprite = pokerCard({ x: 32, scale: 0.32 })),
    ).node),
  );
  return view;
}
