import { randomUUID } from 'node:crypto';
import { books } from '#art/books';
import { MailType } from '#data/mail';
import { getDayNumber } from '#data/time';
import { NEXT_BOOK_SHARE, SPARE_CARD_COINS } from '#rules/features/album';
import { sendMessage, type MessageData } from '../messages';
import type { Player } from '../players/types';
import { Refusal } from '../refusal';
import { findLoggedInUser } from '../users';
import { defineHandlers, type ServerFeature, type RequestContext, type ServerContext } from './ServerFeature';
import {
  canSendCard,
  canUnlockBook,
  cards,
  getCardsOfBook,
  getChangedCardCounts,
  countCardsInBook,
  pickPrizeCard,
  isBookOpen,
  getBookReward,
  countSpareCopies,
} from './books';
import { saveGoods } from './saveGoods';
import { extendByDays } from './timeLimits';
import { toFriendMessage } from './friends';
import { CARD_CHANCES } from './levels';
import { sendLetterList, LETTER_LIFETIME } from './letters';
import { sendDesignLists } from './suits';

function listBooks({ player }: RequestContext): MessageData<'collectiongrouplist'> {
  return {
    unlockrate: NEXT_BOOK_SHARE,
    groups: books.map(({ id, name }) => {
      const { coins, diamonds, scene = 0, cardBack = 0, days = 0 } = getBookReward(id);
      return {
        id,
        name,
        needs: getCardsOfBook(id).length,
        collected: player.fullBooks.includes(id),
        locked: !isBookOpen(player, id),
        rewardchip: coins,
        rewarddiamand: diamonds,
        rewardscenes: scene,
        rewardcard: cardBack,
        rewardautosort: days,
        rewardprivate: days,
      };
    }),
  };
}

function requireBook(id: number | null) {
  const book = books.find((book) => book.id === id);
  if (!book) throw new Refusal(null, "We couldn't find this collection.");
  return book;
}

function requireCard(id: number | null | undefined) {
  const card = cards.find((card) => card.id === id);
  if (!card) throw new Refusal(null, "We couldn't find this card.");
  return card;
}

const listCards = ({ cards: cardCounts }: Player, bookId: number): MessageData<'collectionlist'> => ({
  id: bookId,
  cols: getCardsOfBook(bookId).map(({ id, star, price }) => ({
    id,
    needs: 1,
    gets: cardCounts[id] ?? 0,
    star,
    ...(price === null ? { channel: 1 } : { channel: 3, price }),
  })),
});

/** Pays the one-time reward for a completed book and opens the next book. */
function claimBookReward(context: RequestContext, bookId: number): MessageData<'collectall'> {
  const { players, player, user } = context;
  const { userId, fullBooks, openBooks } = player;
  const { coins, diamonds, scene, cardBack, days } = getBookReward(bookId);
  const nextBook = books.find(({ id }) => id === bookId + 1);
  const isFull =
    isBookOpen(player, bookId) && countCardsInBook(player, bookId) === getCardsOfBook(bookId).length;
  if (!isFull && !fullBooks.includes(bookId)) throw new Refusal(null, "This collection isn't complete yet.");
  const traits = {
    fullBooks: [...fullBooks, bookId],
    ...(nextBook && { openBooks: [...new Set([...openBooks, nextBook.id])] }),
    ...(days && {
      autoSortEnd: extendByDays(player, player.autoSortEnd, days),
      privateEnd: extendByDays(player, player.privateEnd, days),
    }),
  };
  const isNew = saveGoods(context, `book ${bookId} of ${userId}`, { coins, diamonds, traits });
  const playerAfter = players.get(userId);
  // The completed book itself unlocks the table design. The design is not added to `player.suits`, so `saveGoods` does
  // not tell the client about it.
  if (isNew && scene) sendDesignLists(user, playerAfter);
  return {
    colls: listCards(playerAfter, bookId),
    ...(days && { autosorttime: playerAfter.autoSortEnd, privatetime: playerAfter.privateEnd }),
    ...(scene && { scene }),
    ...(cardBack && { cardback: cardBack }),
  };
}

/**
 * Gives the winner of a game the album card that they were offered. Returns the card's id and the number of copies that
 * the player now has.
 */
export function giveWonCard(
  { players }: ServerContext,
  { userId, cards: cardCounts, cardOnOffer: cardId }: Player,
) {
  if (!cardId) return {};
  const newCounts = getChangedCardCounts(cardCounts, [cardId], 1);
  players.changeTraits(userId, { cards: newCounts });
  return { collid: cardId, collnum: newCounts[cardId]! };
}

const requireFriend = ({ players, player }: RequestContext, friendId: number) => {
  if (!players.friends.areFriends(player.userId, friendId))
    throw new Refusal(null, 'You can only trade cards with friends.');
};

/** Moves a spare card from the player's album to a friend's mailbox, in one transaction. */
export function sendCardToFriend(
  context: RequestContext,
  cardId: number,
  friendId: number,
  cause: string,
  saveRelatedChanges = () => {},
) {
  const { players, player, clock } = context;
  const { userId } = player;
  if (!canSendCard(player, cardId)) throw new Refusal(null, "You don't have enough to send");
  const expires = clock.now() + LETTER_LIFETIME;
  players.ledger.saveTransaction(cause, [], () => {
    players.changeTraits(userId, { cards: getChangedCardCounts(player.cards, [cardId], -1) });
    players.letters.send({
      userId: friendId,
      type: MailType.FRIEND_CARD,
      amount: cardId,
      senderId: userId,
      expires,
    });
    saveRelatedChanges();
  });
  sendLetterList(context, friendId);
}

const sendSuccess = (
  { user }: RequestContext,
  stage: 'sellcollection' | 'sendcollection' | 'requirecollection',
) => sendMessage(user, 'success', { stage, mess: '' });

/** The card album: players win cards in games, exchange them with friends, and get a reward for each completed book. */
export const collections: ServerFeature = {
  lists: { collectiongrouplist: listBooks },

  onGameStart({ players, network, calendar }, userIds) {
    for (const userId of userIds) {
      const player = players.get(userId);
      const roomLevel = findLoggedInUser(network, userId)?.room?.variables.roomLv ?? 1;
      const chances = CARD_CHANCES[roomLevel - 1] ?? CARD_CHANCES[0]!;
      players.changeTraits(userId, { cardOnOffer: pickPrizeCard(calendar, player, chances) });
    }
  },
  onDeal: ({ players }, userId) => ({ collid: players.get(userId).cardOnOffer }),
  getGains: (context, player, isWinner) => (isWinner ? giveWonCard(context, player) : {}),

  handlers: defineHandlers({
    collectiongrouplist: listBooks,
    collectionlist: ({ player }, { i }) => listCards(player, requireBook(i).id),
    collectall: (context, { i }) => claimBookReward(context, requireBook(i).id),
    unlockcollgroup(context, { i }) {
      const { players, player } = context;
      const { id } = requireBook(i);
      if (isBookOpen(player, id)) return;
      if (!canUnlockBook(context, id)) throw new Refusal(null, "You can't unlock this collection yet.");
      players.changeTraits(player.userId, { openBooks: [...player.openBooks, id] });
    },

    sellcollection(context, { is }) {
      const { player } = context;
      const card = requireCard(is[1]);
      const copies = is[2] ?? 0;
      if (copies < 1 || copies > countSpareCopies(player, card))
        throw new Refusal(null, "You don't have that many extra copies.");
      const traits = { cards: getChangedCardCounts(player.cards, [card.id], -copies) };
      saveGoods(context, `sale ${randomUUID()}`, { coins: SPARE_CARD_COINS * copies, traits });
      sendSuccess(context, 'sellcollection');
    },
    collexchange(context, { i }) {
      const { player } = context;
      const { id, bookId, price } = requireCard(i);
      if (price === null || !isBookOpen(player, bookId))
        throw new Refusal(null, 'This card is not for sale.');
      if (player.cards[id]) throw new Refusal(null, 'You already have this card.');
      const traits = { cards: getChangedCardCounts(player.cards, [id], 1) };
      saveGoods(context, `card ${randomUUID()}`, { diamonds: -price, traits });
      return { is: [id, 1] };
    },

    friendlistwithcoll(context, { i }) {
      const { players, player } = context;
      const { id: cardId } = requireCard(i);
      const friends = players.friends
        .getFriends(player.userId)
        .filter(({ userId }) => canSendCard(players.get(userId), cardId));
      return { friends: friends.map((friend) => toFriendMessage(context, player.userId, friend)) };
    },
    sendcollection(context, { id, userId: friendId }) {
      requireFriend(context, friendId);
      sendCardToFriend(context, id, friendId, `card ${randomUUID()}`);
      sendSuccess(context, 'sendcollection');
    },
    requirecollection(context, { id, userId: friendId }) {
      const { players, player, clock } = context;
      const { userId } = player;
      requireCard(id);
      requireFriend(context, friendId);
      const day = getDayNumber(clock.now());
      const expires = clock.now() + LETTER_LIFETIME;
      // A player can ask each friend for the same card only once a day.
      const isNew = players.ledger.saveTransaction(
        `card ${id} asked by ${userId} of ${friendId} on day ${day}`,
        [],
        () =>
          players.letters.send({
            userId: friendId,
            type: MailType.CARD_REQUEST,
            amount: id,
            senderId: userId,
            expires,
          }),
      );
      if (isNew) sendLetterList(context, friendId);
      sendSuccess(context, 'requirecollection');
    },
  }),
};
