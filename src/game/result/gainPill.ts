import { loadPictures } from '#engine/pictures';
import { picture } from '#framework/pieces/picture';
import { text as label } from '#framework/pieces/text';
import type { Gain } from '#model/events/EventRecord';

/**
 * Shows a gain from an event: an icon and the amount. Most games have no such gains, so the pictures are loaded only
 * when needed.
 */
export function gainPill(
  { icon, count, text = `+${count}` }: Gain,
  props: { x: number; y?: number; width: number },
) {
  void loadPictures('events').catch(() => {});
  const image = picture(icon, { x: text ? 16 - props.width / 2 : 0, width: 40, height: 40 });
  return picture('kit/pill', { ...props, height: 34 }, image, label(text, 'amount', { x: 17, y: 1 }));
}
