import { fonts, textColors } from '#art/theme';
import { make, type NodeProps } from '#engine/node';
import { RichLabel } from '#engine/richLabel';

/**
 * Creates text for white backgrounds. Individual words can have their own colours. `wrapWidth` is the maximum line
 * width.
 */
export function richText({
  wrapWidth = 0,
  ...nodeProps
}: NodeProps & { wrapWidth?: number } = {}): RichLabel {
  const label = make(RichLabel, nodeProps);
  label.style = { font: fonts.text, weight: '800', size: 19, lineHeight: 27, color: textColors.onWhite };
  label.wrapWidth = wrapWidth;
  return label;
}
