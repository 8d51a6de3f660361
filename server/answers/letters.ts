import { DAY_MS, dayOf } from '#data/time';
import { tell, type Told } from '../messages';
import { MOST_LETTERS, type KeptLetter } from '../players/letters';
import { userOf } from '../users';
import type { House } from './answers';

export const LETTERS_LAST = 30 * DAY_MS;

/** Whoever has deleted his account is still somebody who has given something. */
const GONE = { name: 'A friend', icon: 1, socialId: '' };

function describe({ players, clock }: House, letter: KeptLetter) {
  const { id, type, amount, senderId, isRead, sent, expires } = letter;
  const sender = senderId === null ? null : players.has(senderId) ? players.get(senderId) : GONE;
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

/** How many letters with coins from friends somebody has opened on this day. */
export const coinsOpened = ({ players, clock }: House, userId: number) => {
  const { day, count } = players.get(userId).coinLetters;
  return day === dayOf(clock.now()) ? count : 0;
};

export const listLetters = (house: House, userId: number): Told<'notificationlist'> => ({
  notifications: house.players.letters
    .of(userId)
    .slice(0, MOST_LETTERS)
    .map((letter) => describe(house, letter)),
  chipsget: coinsOpened(house, userId),
});

/** To be called once a letter is booked: if somebody is there, he sees at once that he has mail. */
export function announceLetter(house: House, userId: number) {
  const user = userOf(house.wire, userId);
  if (user?.isConnected) tell(user, 'notificationlist', listLetters(house, userId));
}
