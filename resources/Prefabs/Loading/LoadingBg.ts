import { Node } from '#engine/node';
import { prefab } from '#engine/prefab';
import { screen } from '#engine/screen';
import { loadingBar, loadingText } from '#framework/pieces/loadingBar';
import { picture } from '#framework/pieces/picture';
import { tag } from '#framework/pieces/tag';
import { text } from '#framework/pieces/text';
import { dimmer } from '#framework/pieces/windows';
import { LoadingBg } from '#framework/ui/loading';
import { fairground, titlePictures, skyRays } from '../../Scenes/Login/fairground';

export const pictures = titlePictures;

const WIDTH = 500;

export default prefab(LoadingBg, (view) => [
  (view.bg = new Node({ width: screen.width, height: screen.height }, dimmer())),
  (view.curtain = new Node(
    { active: false },
    fairground(skyRays()),
    picture('Backgrounds/logo', { y: 112, scale: 0.9 }),
    (view.signs = new Node(
      {},
      (view.note = text('Shuffling the cards...', 'hint', { y: -112 })),
      (view.bar = loadingBar({ y: -153, width: WIDTH })),
      (view.percentage = loadingText({ y: -153 })),
      picture(
        'kit/tip',
        { y: -220, width: WIDTH, height: 56 },
        tag('gold', 'TIP', { x: 42 - WIDTH / 2 }),
        text('You may knock with 10 deadwood points or less.', 'label', { x: 82 - WIDTH / 2, align: 'left' }),
      ),
    )),
  )),
]);
