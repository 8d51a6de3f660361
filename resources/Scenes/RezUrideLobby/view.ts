import { Node, type Child } from '#engine/node';
import { screen } from '#engine/screen';
import { edges, MARGIN, pageArea, topBar } from '#framework/pieces/page';
import { picture } from '#framework/pieces/picture';
import type { Tabs } from '#framework/pieces/tabs';
import type { RezUrideLobbyPopView } from '#lobby/RezUrideLobbyPopView';
import { creditBar, gemsBar } from './bars';

const HEAD = 96;

interface LobbyView {
  title: string;
  tabs?: Tabs;
  /** Stands beside the tabs, in `pageArea`. */
  page: Child[];
  /** How much the sky darkens, from 0 to 255: more behind much text. */
  shade?: number;
}

/**
 * The layout of a view that takes the lobby's place. The lobby's own sky stays behind it. Its head comes from above,
 * its tabs from the left and its page from the right.
 *
 *     export default prefab(RezUrideClassicView, (view) =>
 *       lobbyView(view, { title: 'CLASSIC', tabs: (view.tabs = sideTabs(VARIANTS, choose)), page: [...] }),
 *     );
 */
export function lobbyView(view: RezUrideLobbyPopView, { title, tabs, page, shade = 70 }: LobbyView): Child[] {
  const { width, height } = screen;
  const area = pageArea(!!tabs);
  const head = new Node(
    { height: HEAD },
    topBar(title, () => view.onBtnBackClicked(), creditBar(), gemsBar()),
  );
  // Each is as wide as its way out.
  const right = new Node({ width: width / 2 - area.x + area.width / 2 + MARGIN }, ...page);
  const left = tabs && new Node({ width: tabs.node.width + width / 2 + edges().left + MARGIN }, tabs);
  view.fadeBg = picture('white', { width, height, color: 0x1c0c4c, opacity: shade }).node;
  view.topPanels = [head];
  view.rightPanels = [right];
  if (left) view.leftPanels = [left];
  return [view.fadeBg, left, right, head];
}
