import { suitOfScene } from '#rules/house/suits';
import { MailType, readBundle, SCENE_FACTOR } from '#data/mail';
import { REWARD } from '#data/rewards';
import { dayOf } from '#data/time';
import { table } from '#data/TableUtil';
import type { Told } from '../messages';
import type { KeptLetter } from '../players/letters';
import type { Player } from '../players/types';
import { Refusal } from '../refusal';
import { answers, type Area, type Caller } from './answers';
import { cards as allCards, count } from './books';
import { passCardOn } from './collections';
import { coinsOpened, LETTERS_LAST, listLetters } from './letters';
import { toGoods, type Reward } from './rewards';
import { vipOf } from './vip';

/** What brings nothing but a message, or a card, is not among them. */
const KEYS: Partial<Record<number, number>> = {
  [MailType.COINS]: REWARD.COINS,
  [MailType.FRIEND_COINS]: REWARD.COINS,
  [MailType.DIAMONDS]: REWARD.DIAMONDS,
  [MailType.AUTO_SORT]: REWARD.AUTO_SORT,
  [MailType.PRIVATE]: REWARD.PRIVATE,
  [MailType.DISCARD_READER]: REWARD.DISCARD_READER,
  [MailType.SUIT]: REWARD.SUIT,
};

type Item = Pick<KeptLetter, 'amount'> & { readonly type: number };

function toReward({ type, amount }: Item): Reward[] {
  const key = KEYS[type];
  if (key === undefined) return [];
  const isSuit = key === REWARD.SUIT;
  return [{ key, value: isSuit ? suitOfScene(Math.floor(amount / SCENE_FACTOR)) : amount }];
}

/** All that a letter brings, to be booked. */
function contentOf(player: Player, letter: KeptLetter) {
  const items: Item[] = letter.type === MailType.BUNDLE ? readBundle(letter.text) : [letter];
  const cards = items
    .filter(({ type }) => type === MailType.CARD || type === MailType.FRIEND_CARD)
    .map(({ amount }) => amount)
    .filter((id) => allCards.some((card) => card.id === id));
  const { coins, diamonds, traits } = toGoods(player, items.flatMap(toReward));
  return {
    coins,
    diamonds,
    cards,
    traits: { ...traits, ...(cards.length && { cards: count(player.cards, cards, 1) }) },
  };
}

/** Answers which cards of the album were in it; null if it has to wait for another day. */
function open(caller: Caller, letter: KeptLetter): readonly number[] | null {
  const { players, clock } = caller;
  const { userId } = letter;
  const player = players.get(userId);
  const isFromFriend = letter.type === MailType.FRIEND_COINS;
  const opened = coinsOpened(caller, userId);
  if (isFromFriend && opened >= vipOf(player).giftcount) return null;
  const { coins, diamonds, cards, traits } = contentOf(player, letter);
  const coinLetters = { day: dayOf(clock.now()), count: opened + 1 };
  players.ledger.book(`letter ${letter.id}`, [{ userId, coins, diamonds }], () => {
    players.change(userId, { ...traits, ...(isFromFriend && { coinLetters }) });
    players.letters.finish(letter);
  });
  return cards;
}

function accept(caller: Caller, ids: ReadonlySet<number>): Told<'acceptnotification'> {
  const { players, player: before } = caller;
  const { userId } = before;
  const wanted = players.letters
    .of(userId)
    .filter(({ id, type, isRead }) => ids.has(id) && !isRead && type !== MailType.CARD_REQUEST);
  if (!wanted.length) throw new Refusal(null, 'This is not in your mail any more.');
  const opened = wanted.flatMap((letter) => {
    const cards = open(caller, letter);
    return cards ? { id: letter.id, cards } : [];
  });
  if (!opened.length) throw new Refusal(null, 'You have claimed all coins of friends for today.');

  const after = players.get(userId);
  const coins = after.coins - before.coins;
  const diamonds = after.diamonds - before.diamonds;
  caller.tellChanges(caller.user, before, after);
  const cards = new Set(opened.flatMap((letter) => letter.cards));
  return {
    is: opened.map(({ id }) => id),
    ...(coins && { chips: { change: coins, final: after.coins } }),
    ...(diamonds && { diamond: { change: diamonds, final: after.diamonds } }),
    coll: [...cards].map((id) => ({ change: id, final: after.cards[id]! })),
    chipsget: coinsOpened(caller, userId),
  };
}

function needRequest({ players, player }: Caller, id: number | null) {
  const letter = players.letters
    .of(player.userId)
    .find((letter) => letter.id === id && letter.type === MailType.CARD_REQUEST);
  if (!letter) throw new Refusal(null, 'This request is not open any more.');
  return letter;
}

const WELCOME = [
  {
    type: MailType.NOTICE,
    title: 'Welcome to the fair!',
    text: 'Good to have you here. Friends, events and the house write to you in this place. Have a look now and then: gifts do not wait for ever.',
  },
  { type: MailType.BUNDLE, title: 'A gift to begin with', text: '0=1000;5=10;6=1' },
];

const list = (caller: Caller) => listLetters(caller, caller.player.userId);

/** What lies in the players' mail, and what they make of it. */
export const mail: Area = {
  login({ players, player: { userId }, clock }) {
    players.ledger.book(`welcome of ${userId}`, [], () => {
      for (const letter of WELCOME)
        players.letters.send({ ...letter, userId, expires: clock.now() + LETTERS_LAST });
    });
  },
  lists: { notificationlist: list },
  answers: answers({
    notificationlist: list,
    acceptnotification: (caller, { is }) => accept(caller, new Set(table.createToArray(is))),
    acceptcollRequst(caller, { i }) {
      const { players, player } = caller;
      const request = needRequest(caller, i);
      const { senderId, amount: cardId } = request;
      if (senderId === null || !players.has(senderId))
        throw new Refusal(null, 'This player does not play any more.');
      passCardOn(caller, cardId, senderId, `letter ${request.id}`, () => players.letters.finish(request));
      return { is: [request.id, cardId, players.get(player.userId).cards[cardId] ?? 0] };
    },
    deletecollRequst(caller, { i }) {
      caller.players.letters.finish(needRequest(caller, i));
      return undefined;
    },
  }),
};
