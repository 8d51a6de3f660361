import { headIcon } from '#core/avatars/FacebookIcon';
import type { Node } from '#engine/node';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { LanguageData } from '#framework/util/LanguageData';
import { type ResultPlayer, getShortName } from './ResultPlayers';

const PANEL_WIDTH = 252;

const BAR_SIZE = { width: 204, height: 22 };

/** Shows how many points a player has and how many more they need to win the game. */
export function progressPanel(player: ResultPlayer, isMine: boolean, needScore: number, x: number): Node {
  const { score } = player;
  const missingPoints = needScore - score;
  const avatar = headIcon({ discColor: isMine ? 'blue' : 'pink', y: 102 });
  avatar.initWithTarvelUser(player.user);
  return picture(
    missingPoints > 0 ? 'kit/row' : 'kit/row-chosen',
    { x, width: PANEL_WIDTH, height: 354 },
    avatar,
    text(getShortName(player), 'heading', { y: 26 }),
    text(String(score), 'bigNumber', { y: -30 }),
    scoreBar(Math.min(score / needScore, 1), isMine ? 'gold' : 'red'),
    missingPoints > 0
      ? text(LanguageData.t('label_text.points_to_go', { smart_count: missingPoints }), 'label', {
          y: -126,
          textColor: 'second',
        })
      : text('Wins the game!', 'label', { y: -126, textColor: 'amount' }),
  ).node;
}

function scoreBar(progress: number, color: 'gold' | 'red') {
  // To keep both ends round, resize the bar instead of clipping it.
  const width = Math.max(progress * BAR_SIZE.width, BAR_SIZE.height);
  return picture(
    'kit/bar',
    { y: -88, ...BAR_SIZE },
    progress > 0 &&
      picture(`kit/bar-${color}`, { x: -BAR_SIZE.width / 2, anchorX: 0, width, height: BAR_SIZE.height }),
  );
}
