import { DAY_MS, getDayNumber } from '#data/time';
import { sendMessage, type MessageData } from '../messages';
import { MAX_LETTERS, type SavedLetter } from '../players/letters';
import { findLoggedInUser } from '../users';
import type { ServerContext } from './ServerFeature';

export const LETTER_LIFETIME = 30 * DAY_MS;

/** Shown as the sender of a letter if that player has deleted their account. */
const DELETED_SENDER = { name: 'A friend', icon: 1, socialId: '' };

/** Returns the sender to show for a letter, or null if the letter comes from the game itself. */
function findSender(players: ServerContext['players'], senderId: number | null) {
  if (senderId === null) return null;
  return players.has(senderId) ? players.get(senderId) : DELETED_SENDER;
}

function toLetterMessage({ players, clock }: ServerContext, letter: SavedLetter) {
  const { id, type, amount, senderId, isRead, sent, expires } = letter;
  const sender = findSender(players, senderId);
  return {
    id,
    type,
    amount,
    isread: isRead,
    ...(sender
      ? { title: sender.name, message: String(sender.icon), facebookid: sender.socialId, amountL: senderId! }
      : { title: letter.title, message: letter.text, facebookid: '' }),
    senddate: Math.floor(sent / 1000),
    expdate: Math.ceil((expires - clock.now()) / 1000),
  };
}

/** Returns how many letters with coins from friends the player has opened today. */
export const countOpenedCoinLetters = ({ players, clock }: ServerContext, userId: number) => {
  const { day, count } = players.get(userId).coinLetters;
  return day === getDayNumber(clock.now()) ? count : 0;
};

export const listLetters = (context: ServerContext, userId: number): MessageData<'notificationlist'> => ({
  notifications: context.players.letters
    .getLetters(userId)
    .slice(0, MAX_LETTERS)
    .map((letter) => toLetterMessage(context, letter)),
  chipsget: countOpenedCoinLetters(context, userId),
});

/** Sends the player their list of letters if they are online. Call this after saving a new letter. */
export function sendLetterList(context: ServerContext, userId: number) {
  const user = findLoggedInUser(context.network, userId);
  if (user?.isConnected) sendMessage(user, 'notificationlist', listLetters(context, userId));
}
