/** Entries of the other card games in the developer gallery. */
export default {
  'Three cards': () => import('./threeCards'),
  'Hand alone': () => import('./handAlone'),
};
