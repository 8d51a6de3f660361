/** What the gallery shows of the other games. */
export default {
  'Three cards': () => import('./threeCards'),
  'Hand alone': () => import('./handAlone'),
};
