import { answers, type Area } from './answers';

/** It opens no more, and is over. */
const closed = () => ({ is: [-1, -1] });

/** When events are open, and when the books of a season can be filled. */
export const seasons: Area = {
  lists: { halloweenCard: closed, christmasCard: closed },
  answers: answers({
    valentine: closed,
    getAllAct: ({ calendar }) => calendar.list(),
  }),
};
