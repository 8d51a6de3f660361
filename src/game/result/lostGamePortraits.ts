import { type FacebookIcon, headIcon } from '#core/avatars/FacebookIcon';
import { Node, type Child } from '#engine/node';
import type { Label } from '#engine/label';
import { money, type Money } from '#framework/pieces/money';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import type { RezUrideLoseView } from './RezUrideLoseView';

/** One of the two players: avatar, name and balance. */
export interface Side {
  readonly portrait: FacebookIcon;
  readonly nameLabel: Label;
  readonly balance: Money;
  readonly node: Node;
}

const MAX_NAME_WIDTH = 150;

function createPlayerSide(portrait: FacebookIcon, x: number): Side {
  const nameLabel = text('', 'name', { y: 32, maxWidth: MAX_NAME_WIDTH });
  const balance = money('coin');
  const node = new Node({ x }, nameLabel, picture('kit/pill', { width: 132, height: 34 }, balance));
  return { portrait, nameLabel, balance, node };
}

/** Creates the avatars for a lost game: the winner with a crown, and the player beside them. */
export function lostGamePortraits(view: RezUrideLoseView): Child[] {
  const opponentSide = createPlayerSide(headIcon({ discColor: 'pink', x: -55, y: 8, size: 136 }), -212);
  view.opponentSide = opponentSide;
  const playerSide = createPlayerSide(headIcon({ ringColor: 'silver', x: 84, y: -10, size: 90 }), 216);
  view.playerSide = playerSide;
  view.portrait = playerSide.portrait;
  return [
    opponentSide.portrait,
    picture('icon/crown', { x: -55, y: 102, width: 84, height: 84 }),
    opponentSide.node,
    playerSide.portrait,
    playerSide.node,
  ];
}
