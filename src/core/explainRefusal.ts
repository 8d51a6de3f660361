import { REFUSAL } from '#data/refusals';
import { LanguageData } from '#framework/util/LanguageData';
import type { Outcome } from '#network/protocol/types';

/** By request and code. These come when a move and the server's own cross; the table sets itself right. */
const SILENT = new Set([
  `playinRoom ${REFUSAL.TABLE_IS_TAKEN}`,
  `rummydeclaretemp ${REFUSAL.GROUPS_REFUSED}`,
  `rummydeclaretemp ${REFUSAL.DECLARATION_REFUSED}`,
  `rummydeclarewin ${REFUSAL.DECLARATION_REFUSED}`,
  `rummydeclare ${REFUSAL.GAME_NOT_START}`,
  `rummydeclare ${REFUSAL.NOT_IN_DISCARD_ERROR}`,
  `rummydeclare ${REFUSAL.DECLARATION_REFUSED}`,
  `rummydiscard ${REFUSAL.NOT_YOUR_TURN}`,
  `gintourmatch ${REFUSAL.NOT_IN_TOURNAMENT}`,
  `motherday ${REFUSAL.EVENT_IS_OVER}`,
]);

const eventIsOver = (event: string) => ({
  title: '',
  text: `Sorry, the ${event} is already over and you cannot claim the bonus now.`,
});

/** Where the server's own words would not help the player. */
const WORDS = new Map([
  [`claimhalloween ${REFUSAL.HALLOWEEN_IS_OVER}`, eventIsOver('Halloween event')],
  [`claimthanksGiving ${REFUSAL.THANKSGIVING_IS_OVER}`, eventIsOver('Thanksgiving event')],
  [`claimnewtask ${REFUSAL.EVENT_IS_OVER}`, eventIsOver('event')],
  [`claimmotherday ${REFUSAL.EVENT_IS_OVER}`, eventIsOver("Mother's Day event")],
  [`cliampassport ${REFUSAL.SEASON_IS_OVER}`, eventIsOver('Opera Season event')],
  [
    `gintourexhange ${REFUSAL.TOURNAMENT_IS_OVER}`,
    { title: 'Game Ends', text: 'This tournament is over, please wait for next round to start.' },
  ],
  [
    `joingintour ${REFUSAL.TOURNAMENT_IS_CLOSED}`,
    {
      title: 'Game Ends',
      text: 'This tournament is about to end, you cannot join in now. Please wait for next round to start.',
    },
  ],
  [
    `rummydraw ${REFUSAL.NOT_IN_DRAW_ERROR}`,
    { title: 'Not Your Turn', text: 'Sorry, please wait for your turn to discard.' },
  ],
]);

/** What the player is told when the server refuses a request; null for nothing. */
export function explainRefusal({ stage, errorcode, mess }: Outcome) {
  const refusal = `${stage} ${errorcode}`;
  if (SILENT.has(refusal)) return null;
  const title = stage === 'banneduser' ? '' : LanguageData.t('label_text.error');
  return WORDS.get(refusal) ?? { title, text: mess };
}
