import { Button } from '#engine/button';
import { Node, type NodeProps } from '#engine/node';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { ButtonAudio, ButtonCursor } from '#framework/widgets/buttons';
import { RezUrideCollectionItem } from '#progression/album/RezUrideCollectionItem';

export const CARD = { width: 150, height: 144 };

/** Creates an album card together with the pocket that holds it. */
export function albumCard(props: NodeProps = {}): RezUrideCollectionItem {
  const node = new Node({ ...CARD, ...props });
  const card = node.addComponent(RezUrideCollectionItem);
  card.Bg = picture('');
  card.Icon = picture('', { y: 4, scale: 0.8 });
  card.back = picture('', { y: 4, scale: 0.8 });
  card.starPanel = picture('', { y: 60, scale: 0.86 });
  card.countLabel = text('', 'label', { y: 0.5 });
  card.countPanel = picture('kit/counter', { y: -58, width: 56, height: 26 }, card.countLabel).node;
  node.add(card.Bg, card.Icon, card.back, card.starPanel, card.countPanel);
  return card;
}

/** Creates an album card that the player can tap to see its details. */
export function tappableAlbumCard(): RezUrideCollectionItem {
  const card = albumCard();
  card.hasDetails = true;
  card.node.addComponent(ButtonAudio);
  card.node.addComponent(ButtonCursor);
  card.node.addComponent(Button).onClick = () => card.onDetailBtnClk();
  return card;
}
