import { backdropSize } from '#art/theme';
import { Node, type Child } from '#engine/node';
import { screen } from '#engine/screen';
import { getBackdropScale, picture } from '#framework/pieces/picture';

export const fairgroundPictures = [
  'Backgrounds/sky@0.125x',
  'Backgrounds/fair@1.5x',
  'Backgrounds/ground@0.25x',
  'Backgrounds/rays@0.25x',
];

/** Pictures of the fairground and of the game's logo in front of it. */
export const titlePictures = ['start', 'Backgrounds/logo@1.5x', ...fairgroundPictures];

export const skyRays = () => picture('Backgrounds/rays', { y: 90, color: 0xffd3ea, opacity: 66 }).node;

export const cloud = (x: number, y: number, scale: number) =>
  picture('effect/cloud', { x, y, scale, opacity: 50 }).node;

const STAR_COUNT = 60;

/** Spreads the stars evenly but without a visible pattern: each coordinate is a multiple of a fraction, modulo 1. */
const stars = () =>
  Array.from({ length: STAR_COUNT }, (_, index) => {
    const [xShare, yShare, brightness] = [0.7549, 0.5698, 0.618].map((step) => (index * step) % 1);
    const size = 1.5 + 2 * brightness!;
    return picture('white', {
      x: (xShare! - 0.5) * backdropSize.width,
      y: backdropSize.height * (0.5 - 0.42 * yShare!),
      width: size,
      height: size,
      angle: 45,
      opacity: 40 + 110 * brightness!,
    });
  });

/**
 * Creates the fairground at dusk, which is the background for the start screen and the lobby. `skyChildren` is drawn
 * behind the ground and the fair.
 */
export const fairground = (...skyChildren: Child[]) =>
  new Node(
    { scale: getBackdropScale() },
    picture('Backgrounds/sky'),
    ...stars(),
    ...skyChildren,
    picture('Backgrounds/ground', { y: -311 }),
    picture('Backgrounds/fair', { y: -65 }),
  );

/** Creates the fairground as a popup's background. `shadeOpacity` (0 to 255) darkens it behind text. */
export const darkFairground = (shadeOpacity = 0) =>
  new Node(
    {},
    fairground(),
    shadeOpacity > 0 &&
      picture('white', {
        width: screen.width,
        height: screen.height,
        color: 0x1c0c4c,
        opacity: shadeOpacity,
      }),
  );
