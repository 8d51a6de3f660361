import { Button } from '#engine/button';
import { Node, type NodeProps } from '#engine/node';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { ButtonAudio, ButtonCursor } from '#framework/widgets/buttons';
import { RezUrideCollectionItem } from '#progression/album/RezUrideCollectionItem';

export const CARD = { width: 150, height: 144 };

/** Creates a card in its pocket of the album. */
export function albumCard(place: NodeProps = {}): RezUrideCollectionItem {
  const node = new Node({ ...CARD, ...place });
  const made = node.addComponent(RezUrideCollectionItem);
  made.Bg = picture('');
  made.Icon = picture('', { y: 4, scale: 0.8 });
  made.back = picture('', { y: 4, scale: 0.8 });
  made.starPanel = picture('', { y: 60, scale: 0.86 });
  made.countLabel = text('', 'label', { y: 0.5 });
  made.countPanel = picture('kit/counter', { y: -58, width: 56, height: 26 }, made.countLabel).node;
  node.add(made.Bg, made.Icon, made.back, made.starPanel, made.countPanel);
  return made;
}

/** Creates a card of the album that opens its details with a tap. */
export function albumListCard(): RezUrideCollectionItem {
  const made = albumCard();
  made.hasDetails = true;
  made.node.addComponent(ButtonAudio);
  made.node.addComponent(ButtonCursor);
  made.node.addComponent(Button).onClick = () => made.onDetailBtnClk();
  return made;
}
