import { raisedColors } from '#art/theme';
import type { ClickHandler } from '#engine/button';
import { make, Node, type Child } from '#engine/node';
import { Picture } from '#engine/picture';
import { screen } from '#engine/screen';
import { iconButton } from './buttons';
import { layoutRow } from './layoutRow';
import { picture } from './picture';
import { Tabs, type TabHandler } from './tabs';
import { headline, text } from './text';

/** Space between the screen's edges and its content, and between parts of the content. */
export const MARGIN = 16;
/**
 * Side margin on long phones, which have round corners and a camera on one side. If the phone reports a wider notch,
 * the notch's width is used instead.
 */
const NOTCH_MARGIN = 44;
const LONG_SCREEN_RATIO = 2;

/**
 * Returns the edges of the safe area, which no notch or round corner covers. `topBarY` is the vertical centre of the
 * top bar.
 */
export function getSafeArea() {
  const sideMargin = screen.width / screen.height >= LONG_SCREEN_RATIO ? NOTCH_MARGIN : MARGIN;
  const halfWidth = screen.width / 2 - Math.max(sideMargin, screen.notch);
  const top = screen.height / 2;
  return { left: -halfWidth, right: halfWidth, top, topBarY: top - 38, bottom: -top };
}

/**
 * Creates the top bar of a full-screen view: a back button, the title, and `rightChildren` on the right, such as the
 * player's balances.
 */
export function topBar(title: string, onBack: ClickHandler, ...rightChildren: Child[]): Node {
  const { left, right, topBarY } = getSafeArea();
  const rightGroup = layoutRow({ x: right, y: topBarY, align: 'right', gap: 24 }, ...rightChildren);
  const titleLabel = text(title, 'title', { x: left + 64, y: topBarY - 2, align: 'left' });
  const fitTitle = () => {
    titleLabel.maxWidth = right - rightGroup.width - MARGIN - titleLabel.node.x;
  };
  rightGroup.on('resized', fitTitle);
  fitTitle();
  const backButton = iconButton('back', 'quiet', { x: left + 23, y: topBarY }, onBack);
  return new Node({}, backButton, titleLabel, rightGroup);
}

/** Distance between the top of the screen and a view's pages. */
const PAGE_TOP = 84;
/** Width of the tabs beside the pages. */
const TABS_WIDTH = 226;

/** Returns the position and size of a view's pages. `hasTabs` leaves space for tabs on the left. */
export function getPageArea(hasTabs = true) {
  const { left, right, top, bottom } = getSafeArea();
  const pageLeft = left + (hasTabs ? TABS_WIDTH + MARGIN : 0);
  const height = top - PAGE_TOP - bottom - MARGIN;
  return { x: (pageLeft + right) / 2, y: bottom + MARGIN + height / 2, width: right - pageLeft, height };
}

interface SideTab {
  name: string;
  icon: string;
  /** Colour of the selected tab. Default: violet. */
  color?: 'blue' | 'gold' | 'pink' | 'violet';
}

/** Height of the heading above the tabs. */
const HEADING_HEIGHT = 34;

/**
 * Creates a column of tabs at the left edge of a view. Needs the atlas `lobby`. `title` is an optional heading, for
 * views where it is not obvious what the tabs select.
 */
export function sideTabs(entries: readonly SideTab[], onSelect: TabHandler, title = ''): Tabs {
  const { y, height: totalHeight } = getPageArea();
  const tabsHeight = totalHeight - (title ? HEADING_HEIGHT : 0);
  const newTabs = make(Tabs, {
    x: getSafeArea().left + TABS_WIDTH / 2,
    y,
    width: TABS_WIDTH,
    height: totalHeight,
  });
  const tabHeight = (tabsHeight - (entries.length - 1) * MARGIN) / entries.length;
  const iconSize = Math.min(116, tabHeight - 58);
  entries.forEach(({ name, icon, color = 'violet' }, index) => {
    const labelProps = { y: 30 - tabHeight / 2, maxWidth: TABS_WIDTH - 32 };
    const selectedLabel = headline(name, 22, raisedColors[color].edge, labelProps);
    const normalLabel = text(name, 'heading', { ...labelProps, textColor: 'second', usesTitleCase: true });
    const glow = picture('lobby/light-small', { width: TABS_WIDTH - 6, height: tabHeight - 4 });
    const background = make(Picture, {
      y: tabsHeight - (totalHeight + tabHeight) / 2 - index * (tabHeight + MARGIN),
      width: TABS_WIDTH,
      height: tabHeight,
    });
    background.node.add(
      glow,
      picture(icon, { y: 16, width: iconSize, height: iconSize }),
      selectedLabel,
      normalLabel,
    );
    newTabs.addTab(background.node, (isSelected) => {
      background.frame = isSelected ? `kit/tile-${color}` : 'kit/panel';
      glow.node.active = isSelected;
      selectedLabel.node.active = isSelected;
      normalLabel.node.active = !isSelected;
    });
  });
  if (title)
    newTabs.node.add(
      text(title, 'heading', {
        x: 4 - TABS_WIDTH / 2,
        y: totalHeight / 2 - 12,
        align: 'left',
        usesTitleCase: true,
      }),
    );
  newTabs.onSelect = onSelect;
  return newTabs;
}
