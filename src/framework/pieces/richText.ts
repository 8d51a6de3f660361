import { fonts, textColors as ink } from '#art/theme';
import { make, type NodeProps } from '#engine/node';
import { RichLabel } from '#engine/richLabel';

/**
 * Creates a text for white backgrounds in which single words can have their own colours. `wrap` is the width at which
 * lines break.
 */
export function richText({ wrap = 0, ...nodeProps }: NodeProps & { wrap?: number } = {}): RichLabel {
  const label = make(RichLabel, nodeProps);
  label.style = { font: fonts.text, weight: '800', size: 19, lineHeight: 27, color: ink.onWhite };
  label.wrap = wrap;
  return label;
}
