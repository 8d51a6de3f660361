import { RezUrideHalloweenUnlockView } from '#progression/album/RezUrideHalloweenUnlockView';
import { pictures as shared, seasonBook } from '../collection/seasonBook';

export const pictures = [...shared, 'collection-1002'];

export default seasonBook(RezUrideHalloweenUnlockView, {
  bookId: 1002,
  openingText: 'Holiday limited album opens during Oct.12~Nov.15',
  cards: [1, 5, 9, 13, 17],
});
