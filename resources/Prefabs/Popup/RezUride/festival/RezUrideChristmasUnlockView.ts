import { RezUrideChristmasUnlockView } from '#progression/album/RezUrideChristmasUnlockView';
import { pictures as shared, seasonBook } from '../collection/seasonBook';

export const pictures = [...shared, 'collection-1003'];

export default seasonBook(RezUrideChristmasUnlockView, {
  bookId: 1003,
  openingText: 'Holiday limited album opens during Dec.1~Dec.31.',
  cards: [1, 5, 9, 13, 17],
});
