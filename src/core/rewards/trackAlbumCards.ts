import { Command } from '#data/Command';
import { ITarvel } from '#network/ITarvel';
import type { S2C_Collections } from '#network/protocol/generated/messages';
import type { Answer, ServerCommand } from '#network/protocol/types';
import { getCollectionBookId } from '../collections';
import type { UserManager } from '../UserManager';

/** How many copies of an album card the player has (`gets`) and needs (`needs`). */
export type CardCount = S2C_Collections.S2C_Collection;

/** Updates the player's album card counts whenever the server sends new ones. */
export function trackAlbumCards(userMng: UserManager) {
  const { uiMng, gameMng } = userMng.gameCore;
  const listenTo = <C extends ServerCommand>(command: C, listener: (answer: Answer<C>) => void) =>
    uiMng.addAnswerListener(command, userMng, listener);

  function storeBook({ id: bookId, cols: cards }: S2C_Collections) {
    userMng.myCollectionCounts[bookId] = Object.fromEntries(
      Object.values(cards).map((card) => [card.id, card]),
    );
    userMng.collectionListIsNew[bookId] = true;
    uiMng.dispatch(Command.UI_CMD_GET_COLLECTION_GROUP, bookId);
  }

  function setCardCount(cardId: number, count: number) {
    const bookId = getCollectionBookId(cardId);
    const book = userMng.myCollectionCounts[bookId];
    if (!book) {
      // The book has not been loaded yet, so request it. The answer contains the latest counts.
      ITarvel.sendMsg('collectionlist', { i: bookId });
    } else if (book[cardId]) {
      book[cardId].gets = count;
      uiMng.dispatch(Command.UI_CMD_GET_COLLECTION_GROUP, bookId);
    }
  }

  listenTo('collectionlist', storeBook);
  listenTo('acceptnotification', ({ coll }) => {
    for (const { change, final } of Object.values(coll)) setCardCount(change, final);
  });
  listenTo('acceptcollRequst', ({ is }) => {
    if (is[2] && is[3]) setCardCount(is[2], is[3]);
  });
  for (const command of ['ginresult', 'gintourresult'] as const)
    listenTo(command, ({ collid, collnum }) => {
      if (collid && collnum !== null) setCardCount(collid, collnum);
    });
  for (const command of ['collexchange', 'coll'] as const)
    listenTo(command, ({ is }) => {
      if (!is[1] || is[2] === undefined) return;
      setCardCount(is[1], is[2]);
      if (command === 'collexchange') uiMng.dispatch(Command.UI_CMD_BUY_COLLECTION, is[1]);
    });

  listenTo('collectall', ({ colls, privatetime, autosorttime, cardback, scene }) => {
    if (privatetime) userMng.privateRoomCloseTime = privatetime;
    if (autosorttime) {
      userMng.autoSortCloseTime = autosorttime;
      uiMng.dispatch(Command.UI_CMD_AUTOSORT_UNLOCK);
    }
    const { cardbacksConfig, scenesConfig } = gameMng.catalog;
    for (const item of [cardbacksConfig[cardback ?? 0], scenesConfig[scene ?? 0]])
      if (item) item.unlocked = true;
    storeBook(colls);
  });
}
