import { fonts, text as ink } from '#art/theme';
import { make, type NodeProps } from '#engine/node';
import { RichLabel } from '#engine/richLabel';

/** Running text on white in which words may have colours of their own; `wrap` is the width at which lines break. */
export function richText({ wrap = 0, ...place }: NodeProps & { wrap?: number } = {}): RichLabel {
  const label = make(RichLabel, place);
  label.style = { font: fonts.text, weight: '800', size: 19, lineHeight: 27, color: ink.onWhite };
  label.wrap = wrap;
  return label;
}
