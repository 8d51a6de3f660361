import type { TextButton } from '#framework/pieces/buttons';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';

/** On a button that presses itself: how many seconds are left. */
export function addCountdown({ node, content }: TextButton) {
  const label = text('', 'name');
  const chip = picture('kit/countdown', { x: node.width / 2 - 30, y: 2 }, label);
  content.add(chip);
  return { label, chip: chip.node };
}
