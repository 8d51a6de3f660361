import { Node } from '#engine/node';
import { RezUrideJoyParkStartView } from '#events/EventStartView';
import { picture } from '#framework/pieces/picture';
import { tent, ferrisWheel } from './fair';
import { pictures as shared, poster } from './poster';

export const pictures = [
  ...shared,
  'poster-joy-park',
  'icons',
  'table',
  'fair',
  'Backgrounds/fairground@1.5x',
];

function createOpenTent(number: number) {
  const openedTent = tent(number, 0);
  openedTent.state = 'open';
  openedTent.getBonusTip.active = false;
  return openedTent;
}

export default poster(RezUrideJoyParkStartView, {
  name: 'joy-park',
  scene: () => [
    new Node(
      { y: 22, scale: 0.74 },
      picture('Backgrounds/fairground'),
      ferrisWheel(),
      createOpenTent(1),
      createOpenTent(3),
    ),
  ],
  foreground: () => [new Node({ y: 44, scale: 0.86 }, createOpenTent(2))],
});
