import { prefab } from '#engine/prefab';
import { screen } from '#engine/screen';
import { RezUrideJoyParkTentView } from '#events/board/joyPark/RezUrideJoyParkTentView';
import { picture } from '#framework/pieces/picture';
import { headline } from '#framework/pieces/text';
import { beach, skeletons as dug } from './beach';
import {
  actor,
  eventPanel,
  pictures as shared,
  prizePanel,
  scenery,
  skeletons as moved,
  stage,
} from './stage';

export const pictures = [...shared, 'hand', 'events', 'Backgrounds/beach@2x'];
export const skeletons = [...moved, ...dug, 'found-key'];

export default prefab(RezUrideJoyParkTentView, (view) => {
  view.passSpine = actor('found-key');
  return stage(view, {
    welcome: { icon: 'drop/park-coin', text: 'Open gift boxes with the tokens of the fair!' },
    rules: [
      ['drop/park-coin', 'Win matches to get tokens randomly.'],
      ['icon/wrapped-gift', 'Use tokens to open gift boxes and award coins & items.'],
      ['pile/coins-6', 'Finish all the scenes and win ultimate Prize.'],
    ],
    scene: [
      scenery('beach'),
      (view.beach = beach((...tap) => view.onItemBtnClk(...tap))),
      picture(
        'kit/panel',
        { y: 43 - screen.height / 2, width: 176, height: 64 },
        picture('drop/park-coin', { x: -44, y: 6, width: 76, height: 76 }),
        (view.countLabel = headline('0', 40, '#34187E', { x: 34 })),
      ),
    ],
    panels: [(view.passPanel = eventPanel(view.passSpine)), (view.prizePanel = prizePanel())],
  });
});
