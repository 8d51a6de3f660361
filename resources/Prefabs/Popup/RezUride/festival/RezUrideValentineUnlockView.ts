import { RezUrideValentineView } from '#progression/album/RezUrideValentineView';
import { pictures as shared, seasonBook } from '../collection/seasonBook';

export const pictures = [...shared, 'collection-1001'];

export default seasonBook(RezUrideValentineView, {
  bookId: 1001,
  cards: [1, 5, 9, 13, 17],
});
