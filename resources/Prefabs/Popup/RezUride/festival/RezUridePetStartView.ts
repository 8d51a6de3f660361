import { RezUridePetStartView } from '#events/EventStartView';
import { picture } from '#framework/pieces/picture';
import { model } from './dragons';
import { pictures as shared, poster } from './poster';

export const pictures = [...shared, 'poster-pet', 'Backgrounds/valley@1.5x'];
export const skeletons = [1, 2, 4, 5, 7].map((kind) => `dragon-${kind}`);

export default poster(RezUridePetStartView, {
  name: 'pet',
  scene: () => [picture('Backgrounds/valley', { y: -10, scale: 0.78 })],
  hero: () => [
    model({ kind: 7, x: -232, y: -20, scale: 0.8, looksRight: true, at: 1.5 }),
    model({ kind: 4, x: 306, y: 8, scale: 0.72, animation: 'fly2' }),
    model({ kind: 2, x: -290, y: -186, looksRight: true, at: 1.8 }),
    model({ kind: 5, x: 296, y: -192, scale: 0.86, at: 1.6 }),
    model({ kind: 1, x: 20, y: -172, scale: 1.75, at: 1.7 }),
  ],
});
