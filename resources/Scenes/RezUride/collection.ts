import { Button } from '#engine/button';
import { make, Node } from '#engine/node';
import { screen } from '#engine/screen';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { ButtonAudio } from '#framework/widgets/buttons';
import { TableCollection } from '#game/table/widgets/TableCollection';

const TIP = 'Wow, a collection appears! You can get it if you win the game!';

export function tableCollection(): TableCollection {
  const view = make(TableCollection);
  // Beside the piggy bank.
  const home = { x: 146 - screen.width / 2, y: screen.height / 2 - 175 };
  view.home = new Node(home);
  view.icon = picture(
    'kit/square-gold',
    { ...home, width: 68, height: 74, active: false },
    (view.picture = picture('', { y: 1, width: 58, height: 62 })),
    (view.stars = picture('', { y: -38, scale: 0.75 })),
  ).node;
  view.icon.addComponent(ButtonAudio);
  view.icon.addComponent(Button).onClick = () => view.onBtnBookClk();
  view.tip = picture(
    'kit/speech',
    { x: home.x + 44, y: home.y + 18, anchorX: 0, width: 340, height: 76, active: false },
    text(TIP, 'body', { x: 170, wrap: 310, ink: 'onWhite' }),
  ).node;
  view.node.add(view.home, view.icon, view.tip);
  return view;
}
