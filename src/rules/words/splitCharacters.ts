/** Finds the visible characters of a text. Null in older browsers, where text is only split into code points. */
const segmenter = 'Segmenter' in Intl ? new Intl.Segmenter() : null;

/** Splits text into visible characters. An emoji counts as one character, even if it has several code points. */
export const splitCharacters = (text: string) =>
  segmenter ? Array.from(segmenter.segment(text), ({ segment }) => segment) : Array.from(text);
