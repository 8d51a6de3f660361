import { REFUSAL } from '#data/refusals';
import { LanguageData } from '#framework/util/LanguageData';
import type { Outcome } from '#network/protocol/types';

const { HALLOWEEN_IS_OVER, EVENT_IS_OVER, SEASON_IS_OVER } = REFUSAL;

/** By request and code. These come when a move and the server's own cross; the table sets itself right. */
const SILENT = new Set([
  'playinRoom 3002',
  'rummydeclaretemp 4311',
  'rummydeclaretemp 4312',
  'rummydeclarewin 4312',
  'rummydeclare 4105',
  'rummydeclare 4304',
  'rummydeclare 4312',
  'rummydiscard 4101',
  'gintourmatch 2721',
  `motherday ${EVENT_IS_OVER}`,
]);

const eventIsOver = (event: string) => ({
  title: '',
  text: `Sorry, the ${event} is already over and you cannot claim the bonus now.`,
});

/** Where the server's own words would not help the player. */
const WORDS = new Map([
  [`claimhalloween ${HALLOWEEN_IS_OVER}`, eventIsOver('Halloween event')],
  ['claimthanksGiving 2717', eventIsOver('Thanksgiving event')],
  [`claimnewtask ${EVENT_IS_OVER}`, eventIsOver('event')],
  [`claimmotherday ${EVENT_IS_OVER}`, eventIsOver("Mother's Day event")],
  [`cliampassport ${SEASON_IS_OVER}`, eventIsOver('Opera Season event')],
  [
    'gintourexhange 2724',
    { title: 'Game Ends', text: 'This tournament is over, please wait for next round to start.' },
  ],
  [
    'joingintour 2725',
    {
      title: 'Game Ends',
      text: 'This tournament is about to end, you cannot join in now. Please wait for next round to start.',
    },
  ],
  ['rummydraw 4302', { title: 'Not Your Turn', text: 'Sorry, please wait for your turn to discard.' }],
]);

/** What the player is told when the server refuses a request; null for nothing. */
export function explainRefusal({ stage, errorcode, mess }: Outcome) {
  const refusal = `${stage} ${errorcode}`;
  if (SILENT.has(refusal)) return null;
  const title = stage === 'banneduser' ? '' : LanguageData.t('label_text.error');
  return WORDS.get(refusal) ?? { title, text: mess };
}
