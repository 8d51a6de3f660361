import type { Label } from '#engine/label';
import type { Tabs } from '#framework/pieces/tabs';
import type { List } from '#framework/widgets/List';
import type { Answer } from '#network/protocol/types';
import { SideDrawer } from '../widgets/SideDrawer';
import type { RankingEntry } from './RezUrideTournamentRankListItem';

export const CURRENT_PAGE = 0;
export const PREVIOUS_PAGE = 1;
type Page = typeof CURRENT_PAGE | typeof PREVIOUS_PAGE;

/** Height of the tabs. When they are hidden, the list uses this space as well. */
const TABS_HEIGHT = 60;

/**
 * A tournament ranking, in a panel that slides in over the tournament view. One tab shows the current tournament, the
 * other the previous one.
 */
export class RezUrideTournamentRankList extends SideDrawer {
  static override readonly className: string = 'RezUrideTournamentRankList';

  pageToggles!: Tabs;
  list!: List<RankingEntry>;
  emptyLabel!: Label;

  /** Whether the server is still settling the previous tournament. Until it has finished, the rewards may change. */
  isSettling = false;

  /** The server's answers by page. Undefined until the answer arrives, null if there is no such tournament. */
  #answers: (Answer<'gintourtops'> | null | undefined)[] = [];
  #isTournamentRunning = false;

  /** `isTournamentRunning` is false between two tournaments. The list then shows only the previous tournament. */
  open(isTournamentRunning: boolean) {
    this.#isTournamentRunning = isTournamentRunning;
    this.#answers = [];
    this.node.active = true;
    this.pageToggles.selectedIndex = CURRENT_PAGE;
    this.#showSelectedPage();
    this.slideIn();
  }

  setUserObjData(page: Page, answer: Answer<'gintourtops'> | null) {
    this.#answers[page] = answer;
    if (this.node.active) this.#showSelectedPage();
  }

  pageToggleClicked() {
    this.#showSelectedPage();
    this.list.scrollToTop();
  }

  #showSelectedPage() {
    const currentEntries = this.#getEntries(CURRENT_PAGE);
    const previousEntries = this.#getEntries(PREVIOUS_PAGE);
    // If nobody took part in the previous tournament, no tabs are needed.
    const hasTabs = this.#isTournamentRunning && previousEntries?.length !== 0;
    const showsCurrent =
      this.#isTournamentRunning && (!hasTabs || this.pageToggles.selectedIndex === CURRENT_PAGE);
    const entries = showsCurrent ? currentEntries : previousEntries;
    if (this.pageToggles.node.active !== hasTabs) {
      this.pageToggles.node.active = hasTabs;
      const { node } = this.list;
      node.y += hasTabs ? -TABS_HEIGHT / 2 : TABS_HEIGHT / 2;
      node.height += hasTabs ? -TABS_HEIGHT : TABS_HEIGHT;
    }
    this.list.data = entries ?? [];
    this.emptyLabel.node.active = entries?.length === 0;
  }

  /** Returns the rows of a page, or undefined until the server has answered. */
  #getEntries(page: Page): RankingEntry[] | undefined {
    const answer = this.#answers[page];
    const isEstimated = page === CURRENT_PAGE || this.isSettling;
    return answer === undefined
      ? undefined
      : Object.values(answer?.users ?? {}).map((userInfo) => ({ userInfo, prizePool: answer!, isEstimated }));
  }

  onBtnBackClicked() {
    this.slideOut();
  }
}
