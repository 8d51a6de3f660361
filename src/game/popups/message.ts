import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';

/** Shows what a small window is about, on the left of its text. */
export const sign = (frame: string, size = 78) =>
  picture(
    'kit/icon-plate',
    { x: -178, width: 108, height: 108 },
    picture(frame, { width: size, height: size }),
  );

export const message = (string: string) => text(string, 'body', { x: -100, wrap: 336, align: 'left' });
