import { Node } from '#engine/node';
import { prefab } from '#engine/prefab';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { dimmer } from '#framework/pieces/windows';
import { LoadingBg } from '#framework/ui/loading';
import buildIndicator from './LoadingIndicator';

export const pictures = ['start', 'Backgrounds/sky', 'Backgrounds/fair@2x', 'Backgrounds/rays@0.5x'];

export default prefab(LoadingBg, (view) => [
  (view.bg = dimmer()),
  (view.curtain = new Node(
    { active: false },
    picture('Backgrounds/sky'),
    picture('Backgrounds/rays', { y: 90, color: 0xffd3ea, opacity: 66 }),
    picture('Backgrounds/fair', { y: -178 }),
    picture('word/logo', { y: 115, scale: 0.9 }),
    text('Shuffling the cards...', 'hint', { y: -112 }),
    new Node({ y: -190 }, buildIndicator()),
  )),
]);
