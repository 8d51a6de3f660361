import type { PackKind } from '#core/money/packs';
import { make, Node } from '#engine/node';
import { button } from '#framework/pieces/buttons';
import { getPageArea } from '#framework/pieces/fullScreen';
import { text } from '#framework/pieces/text';
import { PacksPage } from '#store/PacksPage';
import { packCard } from './packCard';
import { videoCard } from './videoCard';

const GAP = 16;

export type CardPlace = Record<'x' | 'y' | 'width' | 'height', number>;

/** Creates a store page with packs in two rows. Larger packs are shown with taller piles. */
export function packsPage(
  kind: PackKind,
  { x, y, width, height } = getPageArea(),
  createFreeCard: (props: CardPlace) => Node = (props) =>
    videoCard(kind === 'coins' ? 'coins' : 'diamonds', props).node,
): PacksPage {
  const cellSize = { width: (width - 2 * GAP) / 3, height: (height - GAP) / 2 };
  const page = make(PacksPage, { x, y });
  page.kind = kind;
  page.makeCards = (packs) =>
    packs.map((pack, slot) => {
      const props = {
        x: ((slot % 3) - 1) * (cellSize.width + GAP),
        y: (slot < 3 ? 0.5 : -0.5) * (cellSize.height + GAP),
        ...cellSize,
      };
      return pack
        ? packCard(pack, packs.filter(Boolean).indexOf(pack) + 1, kind, props).node
        : createFreeCard(props);
    });
  page.message = text('', 'body', { y: 40, wrapWidth: 460 });
  page.retryButton = button('green', 'Retrieve', { y: -50 }, () => page.onReloadBtnClk());
  page.cards = new Node({});
  page.emptyNotice = new Node({}, page.message, page.retryButton);
  page.node.add(page.cards, page.emptyNotice);
  page.updateCards();
  return page;
}
