import { getTableDesignId } from '#rules/features/suits';
import { MailType, parseGiftBundle, SCENE_FACTOR } from '#data/mail';
import { REWARD } from '#data/rewards';
import { getDayNumber } from '#data/time';
import { table } from '#data/TableUtil';
import type { MessageData } from '../messages';
import type { SavedLetter } from '../players/letters';
import type { Player } from '../players/types';
import { Refusal } from '../refusal';
import { defineHandlers, type ServerFeature, type RequestContext } from './ServerFeature';
import { cards as allCards, getChangedCardCounts } from './books';
import { sendCardToFriend } from './collections';
import { countOpenedCoinLetters, LETTER_LIFETIME, listLetters } from './letters';
import { toGoods, type Reward } from './rewards';
import { getVipBenefits } from './vip';

/** Maps letter types to reward types. Plain messages and album cards have no entry, and bundles are split up first. */
const REWARD_BY_LETTER: Partial<Record<number, number>> = {
  [MailType.COINS]: REWARD.COINS,
  [MailType.FRIEND_COINS]: REWARD.COINS,
  [MailType.DIAMONDS]: REWARD.DIAMONDS,
  [MailType.AUTO_SORT]: REWARD.AUTO_SORT,
  [MailType.PRIVATE]: REWARD.PRIVATE,
  [MailType.DISCARD_READER]: REWARD.DISCARD_READER,
  [MailType.SUIT]: REWARD.SUIT,
};

type LetterItem = Pick<SavedLetter, 'amount'> & { readonly type: number };

function toRewards({ type, amount }: LetterItem): Reward[] {
  const key = REWARD_BY_LETTER[type];
  if (key === undefined) return [];
  const isSuit = key === REWARD.SUIT;
  return [{ key, value: isSuit ? getTableDesignId(Math.floor(amount / SCENE_FACTOR)) : amount }];
}

/** Returns everything that the player gets for opening a letter. Album cards with unknown ids are left out. */
function getLetterContents(player: Player, letter: SavedLetter) {
  const items: LetterItem[] = letter.type === MailType.BUNDLE ? parseGiftBundle(letter.text) : [letter];
  const cardIds = items
    .filter(({ type }) => type === MailType.CARD || type === MailType.FRIEND_CARD)
    .map(({ amount }) => amount)
    .filter((id) => allCards.some((card) => card.id === id));
  const { coins, diamonds, traits } = toGoods(player, items.flatMap(toRewards));
  return {
    coins,
    diamonds,
    cards: cardIds,
    traits: { ...traits, ...(cardIds.length && { cards: getChangedCardCounts(player.cards, cardIds, 1) }) },
  };
}

/**
 * Opens a letter and returns the ids of the album cards in it. Returns null, and leaves the letter unopened, if it
 * contains coins from a friend and the player has reached the daily limit for them.
 */
function openLetter(context: RequestContext, letter: SavedLetter): readonly number[] | null {
  const { players, clock } = context;
  const { userId } = letter;
  const player = players.get(userId);
  const isFromFriend = letter.type === MailType.FRIEND_COINS;
  const openedToday = countOpenedCoinLetters(context, userId);
  if (isFromFriend && openedToday >= getVipBenefits(player).giftcount) return null;
  const { coins, diamonds, cards: cardIds, traits } = getLetterContents(player, letter);
  const coinLetters = { day: getDayNumber(clock.now()), count: openedToday + 1 };
  players.ledger.saveTransaction(`letter ${letter.id}`, [{ userId, coins, diamonds }], () => {
    players.changeTraits(userId, { ...traits, ...(isFromFriend && { coinLetters }) });
    players.letters.finish(letter);
  });
  return cardIds;
}

function claimLetters(context: RequestContext, ids: ReadonlySet<number>): MessageData<'acceptnotification'> {
  const { players, player: playerBefore } = context;
  const { userId } = playerBefore;
  const letters = players.letters
    .getLetters(userId)
    .filter(({ id, type, isRead }) => ids.has(id) && !isRead && type !== MailType.CARD_REQUEST);
  if (!letters.length) throw new Refusal(null, 'This is no longer in your mail.');
  const openedLetters = letters.flatMap((letter) => {
    const cardIds = openLetter(context, letter);
    return cardIds ? { id: letter.id, cards: cardIds } : [];
  });
  if (!openedLetters.length) throw new Refusal(null, "You've claimed all your coins from friends for today.");

  const playerAfter = players.get(userId);
  const coins = playerAfter.coins - playerBefore.coins;
  const diamonds = playerAfter.diamonds - playerBefore.diamonds;
  context.sendPlayerChanges(context.user, playerBefore, playerAfter);
  const cardIds = new Set(openedLetters.flatMap((letter) => letter.cards));
  return {
    is: openedLetters.map(({ id }) => id),
    ...(coins && { chips: { change: coins, final: playerAfter.coins } }),
    ...(diamonds && { diamond: { change: diamonds, final: playerAfter.diamonds } }),
    coll: [...cardIds].map((id) => ({ change: id, final: playerAfter.cards[id]! })),
    chipsget: countOpenedCoinLetters(context, userId),
  };
}

function requireCardRequest({ players, player }: RequestContext, id: number | null) {
  const letter = players.letters
    .getLetters(player.userId)
    .find((letter) => letter.id === id && letter.type === MailType.CARD_REQUEST);
  if (!letter) throw new Refusal(null, 'This request is no longer available.');
  return letter;
}

const WELCOME_LETTERS = [
  {
    type: MailType.NOTICE,
    title: 'Welcome to the fair!',
    text: "Glad you're here! This is where you'll get mail from friends, events and our team. Check it now and then: gifts don't last forever.",
  },
  { type: MailType.BUNDLE, title: 'Your welcome gift', text: '0=1000;5=10;6=1' },
];

const listOwnLetters = (context: RequestContext) => listLetters(context, context.player.userId);

/** The players' mailboxes: letters with gifts or messages, and requests for album cards. */
export const mail: ServerFeature = {
  onLogin({ players, player: { userId }, clock }) {
    players.ledger.saveTransaction(`welcome of ${userId}`, [], () => {
      for (const letter of WELCOME_LETTERS)
        players.letters.send({ ...letter, userId, expires: clock.now() + LETTER_LIFETIME });
    });
  },
  lists: { notificationlist: listOwnLetters },
  handlers: defineHandlers({
    notificationlist: listOwnLetters,
    acceptnotification: (context, { is }) => claimLetters(context, new Set(table.createToArray(is))),
    acceptcollRequst(context, { i }) {
      const { players, player } = context;
      const request = requireCardRequest(context, i);
      const { senderId, amount: cardId } = request;
      if (senderId === null || !players.has(senderId))
        throw new Refusal(null, "This player's account no longer exists.");
      sendCardToFriend(context, cardId, senderId, `letter ${request.id}`, () =>
        players.letters.finish(request),
      );
      return { is: [request.id, cardId, players.get(player.userId).cards[cardId] ?? 0] };
    },
    deletecollRequst(context, { i }) {
      context.players.letters.finish(requireCardRequest(context, i));
      return undefined;
    },
  }),
};
