import { REFUSAL } from '#data/refusals';
import { LanguageData } from '#framework/util/LanguageData';
import type { Outcome } from '#network/protocol/types';

/**
 * Refusals that are not shown to the player, written as "request errorCode". Most of them occur when the player makes a
 * move while a message from the server is on its way. The table then corrects itself.
 */
const SILENT_REFUSALS = new Set([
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

const createEventOverAlert = (eventName: string) => ({
  title: '',
  text: `Sorry, the ${eventName} is already over and you cannot claim the bonus now.`,
});

/** Replacements for unhelpful texts from the server, keyed by request and error code. */
const REFUSAL_TEXTS = new Map([
  [`claimhalloween ${REFUSAL.HALLOWEEN_IS_OVER}`, createEventOverAlert('Halloween event')],
  [`claimthanksGiving ${REFUSAL.THANKSGIVING_IS_OVER}`, createEventOverAlert('Thanksgiving event')],
  [`claimnewtask ${REFUSAL.EVENT_IS_OVER}`, createEventOverAlert('event')],
  [`claimmotherday ${REFUSAL.EVENT_IS_OVER}`, createEventOverAlert("Mother's Day event")],
  [`cliampassport ${REFUSAL.SEASON_IS_OVER}`, createEventOverAlert('Opera Season event')],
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

/** Returns the title and text to show when the server refuses a request, or null to show nothing. */
export function explainRefusal({ stage: command, errorcode, mess: message }: Outcome) {
  const refusalKey = `${command} ${errorcode}`;
  if (SILENT_REFUSALS.has(refusalKey)) return null;
  const title = command === 'banneduser' ? '' : LanguageData.t('label_text.error');
  return REFUSAL_TEXTS.get(refusalKey) ?? { title, text: message };
}
