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

/** As wide as the bar above it, or wider where its letters are larger. */
function tip(string: string) {
  const [margin, gap] = [16, 14];
  const sign = tag('gold', 'TIP');
  const label = text(string, 'label', { align: 'left' });
  const width = Math.max(WIDTH, label.node.width + sign.node.width + 2 * margin + gap);
  sign.node.x = margin + (sign.node.width - width) / 2;
  label.node.x = sign.node.x + sign.node.width / 2 + gap;
  return picture('kit/tip', { y: -220, width, height: 56 }, sign, label);
}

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
      tip('You may knock with 10 deadwood points or less.'),
    )),
  )),
]);
