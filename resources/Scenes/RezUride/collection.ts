import { Button } from '#engine/button';
import { make } from '#engine/node';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { TableCollection } from '#game/table/widgets/TableCollection';

/** Below the buttons in the upper left corner. */
const HOME = { x: -510, y: 146 };
const TIP = 'Wow, a collection appears! You can get it if you win the game!';

export function tableCollection(): TableCollection {
  const view = make(TableCollection);
  view.home = HOME;
  view.icon = picture(
    'kit/square-gold',
    { ...HOME, width: 68, height: 74, active: false },
    (view.picture = picture('', { y: 1, width: 58, height: 62 })),
  ).node;
  view.icon.addComponent(Button).onClick = () => view.onBtnBookClk();
  view.tip = picture(
    'kit/speech',
    { x: HOME.x + 44, y: HOME.y + 18, anchorX: 0, width: 340, height: 76, active: false },
    text(TIP, 'body', { x: 170, wrap: 310, ink: 'onWhite' }),
  ).node;
  view.node.add(view.icon, view.tip);
  return view;
}
