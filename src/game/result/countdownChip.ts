import type { TextButton } from '#framework/pieces/buttons';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';

/** Adds a countdown in seconds to a button that is pressed automatically when the time is up. */
export function addCountdown({ node, content }: TextButton) {
  const label = text('', 'name');
  const chip = picture('kit/countdown', { x: node.width / 2 - 30, y: 2 }, label);
  content.add(chip);
  return { label, chip: chip.node };
}
