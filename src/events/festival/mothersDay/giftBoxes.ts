/** The gift boxes from left to right. `shut` and `opening` are the names of their animations. */
export const GIFT_BOXES = [
  { colour: 'green', shut: 'GREEN', opening: 'GREEN2' },
  { colour: 'blue', shut: 'BULE', opening: 'BULE2' },
  { colour: 'red', shut: 'RED', opening: 'RED2' },
  { colour: 'violet', shut: 'PURSE', opening: 'PURSE2' },
] as const;
