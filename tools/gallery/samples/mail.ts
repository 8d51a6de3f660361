import { MailType } from '#data/mail';
import { DAY } from '#data/time';
import { pageOf } from '#social/mail/letters';
import type { Sample, Samples } from '../sample';

const house = (id: number, type: number, title: string, amount = 0, message = '', isread = false) => ({
  id,
  type,
  title,
  amount,
  message,
  isread,
  amountL: null as number | null,
  facebookid: '',
  senddate: 0,
  expdate: 7 * DAY - 4001 * id,
});
const friend = (id: number, type: number, title: string, amount: number) => ({
  ...house(id, type, title, amount, String(1 + (id % 7))),
  amountL: id,
});

const NAMES = ['Amara', 'Maximiliana von Hohenfels-Bran', 'Mei Lin', 'Sofia', 'Theo', 'Chen'];

const notifications = [
  ...NAMES.map((name, index) => friend(index + 1, MailType.FRIEND_COINS, name, 100)),
  ...[3, 61, 181].map((card, index) => friend(index + 11, MailType.FRIEND_CARD, NAMES[index]!, card)),
  ...[5, 62].map((card, index) => friend(index + 21, MailType.CARD_REQUEST, NAMES[index + 1]!, card)),
  house(31, MailType.NOTICE, 'Welcome to the fair!', 0, 'Good to have you here.', true),
  house(32, MailType.BUNDLE, 'A gift to begin with', 0, '0=1000;5=10;6=1'),
  house(33, MailType.COINS, 'Thank you for your patience', 50_000),
  house(34, MailType.DIAMONDS, 'For the first place of the week among all players', 25),
];

/**
 * The mailbox opens on the first page with unread letters, so the letters on all pages before `page` are marked as
 * read.
 */
const filled = (page: number): Sample => ({
  after: [
    [
      'notificationlist',
      {
        notifications: notifications.map((mail) => ({
          ...mail,
          isread: mail.isread || pageOf(mail) < page,
        })),
        chipsget: 2,
      },
    ],
  ],
});

export default {
  GIN_RUMMY_MESSAGE_VIEW: filled(0),
  'GIN_RUMMY_MESSAGE_VIEW (cards)': filled(1),
  'GIN_RUMMY_MESSAGE_VIEW (requests)': filled(2),
  'GIN_RUMMY_MESSAGE_VIEW (house)': filled(3),
  'GIN_RUMMY_MESSAGE_VIEW (nothing)': { after: [['notificationlist', { notifications: [], chipsget: 0 }]] },
} satisfies Samples;
