/** Null in older browsers. Texts are then split by code points, which at least never cuts one in half. */
const segmenter = 'Segmenter' in Intl ? new Intl.Segmenter() : null;

/** Splits a text into characters as readers see them. An emoji may consist of several code points. */
export const splitCharacters = (text: string) =>
  segmenter ? Array.from(segmenter.segment(text), ({ segment }) => segment) : Array.from(text);
