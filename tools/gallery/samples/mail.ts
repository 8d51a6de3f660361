import { MailType } from '#data/mail';
import { DAY } from '#data/time';
import { getLetterPageIndex } from '#social/mail/letters';
import type { Sample, Samples } from '../sample';

const createLetter = (id: number, type: number, title: string, amount = 0, message = '', isRead = false) => ({
  id,
  type,
  title,
  amount,
  message,
  isread: isRead,
  amountL: null as number | null,
  facebookid: '',
  senddate: 0,
  expdate: 7 * DAY - 4001 * id,
});
const createFriendLetter = (id: number, type: number, title: string, amount: number) => ({
  ...createLetter(id, type, title, amount, String(1 + (id % 7))),
  amountL: id,
});

const NAMES = ['Amara', 'Maximiliana von Hohenfels-Bran', 'Mei Lin', 'Sofia', 'Theo', 'Chen'];

const notifications = [
  ...NAMES.map((name, index) => createFriendLetter(index + 1, MailType.FRIEND_COINS, name, 100)),
  ...[3, 61, 181].map((card, index) =>
    createFriendLetter(index + 11, MailType.FRIEND_CARD, NAMES[index]!, card),
  ),
  ...[5, 62].map((card, index) =>
    createFriendLetter(index + 21, MailType.CARD_REQUEST, NAMES[index + 1]!, card),
  ),
  createLetter(31, MailType.NOTICE, 'Welcome to the fair!', 0, 'Good to have you here.', true),
  createLetter(32, MailType.BUNDLE, 'Your welcome gift', 0, '0=1000;5=10;6=1'),
  createLetter(33, MailType.COINS, 'Thank you for your patience', 50_000),
  createLetter(34, MailType.DIAMONDS, 'For the first place of the week among all players', 25),
];

/**
 * Sample of the mailbox, opened on the given page. It opens on the first page with unread mail, so all mail on earlier
 * pages is marked as read.
 */
const mailboxSample = (pageIndex: number): Sample => ({
  messagesAfter: [
    [
      'notificationlist',
      {
        notifications: notifications.map((letter) => ({
          ...letter,
          isread: letter.isread || getLetterPageIndex(letter) < pageIndex,
        })),
        chipsget: 2,
      },
    ],
  ],
});

export default {
  GIN_RUMMY_MESSAGE_VIEW: mailboxSample(0),
  'GIN_RUMMY_MESSAGE_VIEW (cards)': mailboxSample(1),
  'GIN_RUMMY_MESSAGE_VIEW (requests)': mailboxSample(2),
  'GIN_RUMMY_MESSAGE_VIEW (house)': mailboxSample(3),
  'GIN_RUMMY_MESSAGE_VIEW (nothing)': {
    messagesAfter: [['notificationlist', { notifications: [], chipsget: 0 }]],
  },
} satisfies Samples;
