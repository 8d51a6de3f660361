/** Null in older browsers. Text is then split into code points, so at least no code point is cut in half. */
const segmenter = 'Segmenter' in Intl ? new Intl.Segmenter() : null;

/** Splits text into characters as readers see them. An emoji may consist of several code points. */
export const splitCharacters = (text: string) =>
  segmenter ? Array.from(segmenter.segment(text), ({ segment }) => segment) : Array.from(text);
