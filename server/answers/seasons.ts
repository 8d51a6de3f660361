import { answers, type Area } from './answers';

/** It opens no more, and is over. */
const closed = () => ({ is: [-1, -1] });

/** The windows in which the books of a season can be filled. */
export const seasons: Area = {
  lists: { halloweenCard: closed, christmasCard: closed },
  answers: answers({ valentine: closed }),
};
