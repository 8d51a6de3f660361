import { loadPictures } from '#engine/pictures';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';

/** What an event gives: its picture, and how much of it. Most games bring none, so it does not come with the view. */
export function gainPill(icon: string, amount: string, place: { x: number; y?: number; width: number }) {
  void loadPictures('events').catch(() => {});
  const image = picture(icon, { x: 16 - place.width / 2, width: 40, height: 40 });
  return picture('kit/pill', { ...place, height: 34 }, image, text(amount, 'amount', { x: 17, y: 1 }));
}
