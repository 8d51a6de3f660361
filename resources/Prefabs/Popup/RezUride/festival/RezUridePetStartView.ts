import { RezUridePetStartView } from '#events/EventStartView';
import { picture } from '#framework/pieces/picture';
import { posingDragon } from './dragons';
import { pictures as shared, poster } from './poster';

export const pictures = [...shared, 'poster-pet', 'Backgrounds/valley@1.5x'];
export const skeletons = [1, 2, 4, 5, 7].map((kind) => `dragon-${kind}`);

export default poster(RezUridePetStartView, {
  name: 'pet',
  scene: () => [picture('Backgrounds/valley', { y: -10, scale: 0.78 })],
  foreground: () => [
    posingDragon({ kind: 7, x: -232, y: -20, scale: 0.8, looksRight: true, startSeconds: 1.5 }),
    posingDragon({ kind: 4, x: 306, y: 8, scale: 0.72, animation: 'fly2' }),
    posingDragon({ kind: 2, x: -290, y: -186, looksRight: true, startSeconds: 1.8 }),
    posingDragon({ kind: 5, x: 296, y: -192, scale: 0.86, startSeconds: 1.6 }),
    posingDragon({ kind: 1, x: 20, y: -172, scale: 1.75, startSeconds: 1.7 }),
  ],
});
