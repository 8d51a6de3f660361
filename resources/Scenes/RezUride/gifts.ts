import { Button } from '#engine/button';
import { make } from '#engine/node';
import { screen } from '#engine/screen';
import { pictureButton } from '#framework/pieces/buttons';
import { picture } from '#framework/pieces/picture';
import { GiftPlace } from '#game/table/gifts/GiftPlace';

/**
 * Creates the place for a player's gift. Its button is beside the portrait, where it does not cover any cards or names.
 */
export function giftPlace(
  isOwn: boolean,
  buttonPosition = isOwn ? { x: 216, y: -24 } : { x: -74, y: -4 },
): GiftPlace {
  const view = make(GiftPlace);
  const background = pictureButton(
    'kit/square-quiet',
    { ...buttonPosition, minTouchSize: screen.minTouchSize, active: false },
    () => view.onBtnGiftClicked(),
  );
  view.giftIcon = picture('', { width: 36, height: 36 });
  background.node.add(view.giftIcon);
  view.btnGift = background.node.getComponent(Button)!;
  view.isOwn = isOwn;
  view.giftScale = isOwn ? 1.4 : 1.2;
  view.node.add(background);
  return view;
}
