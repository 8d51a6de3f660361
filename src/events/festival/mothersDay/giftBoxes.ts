/** From the left, by their colours, with what their skeleton plays while they are shut and as they open. */
export const GIFT_BOXES = [
  { colour: 'green', shut: 'GREEN', opening: 'GREEN2' },
  { colour: 'blue', shut: 'BULE', opening: 'BULE2' },
  { colour: 'red', shut: 'RED', opening: 'RED2' },
  { colour: 'violet', shut: 'PURSE', opening: 'PURSE2' },
] as const;
