import { Node, type Child } from '#engine/node';
import { screen } from '#engine/screen';
import { backdropScale, picture } from '#framework/pieces/picture';

export const fairgroundPictures = ['Backgrounds/sky', 'Backgrounds/fair@2x', 'Backgrounds/rays@0.5x'];

export const skyRays = () => picture('Backgrounds/rays', { y: 90, color: 0xffd3ea, opacity: 66 }).node;

export const cloud = (x: number, y: number, scale: number) =>
  picture('effect/cloud', { x, y, scale, opacity: 50 }).node;

/** The evening fair behind all that begins. What is in the sky stands behind the hills. */
export const fairground = (...sky: Child[]) =>
  new Node(
    { scale: backdropScale() },
    picture('Backgrounds/sky'),
    ...sky,
    picture('Backgrounds/fair', { y: -178 }),
  );

/** The same behind a view of the lobby, darker where there is much to read: `shade` is from 0 to 255. */
export const evening = (shade = 0) =>
  new Node(
    {},
    fairground(),
    shade > 0 &&
      picture('white', { width: screen.width, height: screen.height, color: 0x1c0c4c, opacity: shade }),
  );
