import { fonts, textColors as ink } from '#art/theme';
import { make, type NodeProps } from '#engine/node';
import { RichLabel } from '#engine/richLabel';

/**
 * Creates text for white backgrounds. Individual words can have their own colours. `wrap` is the maximum line width.
 */
export function richText({ wrap = 0, ...nodeProps }: NodeProps & { wrap?: number } = {}): RichLabel {
  const label = make(RichLabel, nodeProps);
  label.style = { font: fonts.text, weight: '800', size: 19, lineHeight: 27, color: ink.onWhite };
  label.wrap = wrap;
  return label;
}
