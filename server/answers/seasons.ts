import type { Told } from '../messages';
import { answers, type Area, type House } from './answers';
import { seasonOf } from './books';
import { secondsOf } from './days';

/** It opens no more, or has opened already. */
const NOW = -1;

/** In how many seconds a book of a season can be opened, and until when. */
const timeOf =
  (bookId: number) =>
  (house: House): Told<'valentine'> => {
    const end = house.calendar.runOf(seasonOf(bookId)!)?.end;
    return { is: [NOW, end ? end - secondsOf(house) : NOW] };
  };

/** When events are open, and when the books of a season can be filled. */
export const seasons: Area = {
  lists: { halloweenCard: timeOf(1002), christmasCard: timeOf(1003) },
  answers: answers({
    valentine: timeOf(1001),
    getAllAct: ({ calendar, player }) => calendar.list(player.level),
  }),
};
