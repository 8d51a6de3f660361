// Notes in the browser's history. They are kept when the page is reloaded.

interface HistoryState {
  /** Where the player wanted to go when the page was reloaded. */
  wish?: string | null;
  /** Whether this is the second of two history entries for the page. Going back from here leads to the same page. */
  isSecond?: boolean;
}

const getHistoryState = () => (history.state ?? {}) as HistoryState;

const changeHistoryState = (changes: HistoryState) =>
  history.replaceState({ ...getHistoryState(), ...changes }, '');

export const keepDestination = (wish: string) => changeHistoryState({ wish });

/** Returns where the player wanted to go before the page was reloaded, and forgets it. */
export function takeDestination() {
  const { wish = null } = getHistoryState();
  changeHistoryState({ wish: null });
  return wish;
}

let isReturning = false;
let isLeaving = false;

/**
 * Calls `onBack` when the player goes back in the browser, which replaces the back key on phones. Normally, that leaves
 * the page. So the page has two entries in the browser's history: going back leads from the second to the first, and
 * the game returns to the second at once. Only then `onBack` is called.
 */
export function handleBackNavigation(onBack: () => void) {
  // Browsers skip history entries that a page has added before the player touched it.
  addEventListener(
    'pointerup',
    () => getHistoryState().isSecond || history.pushState({ isSecond: true }, ''),
  );
  addEventListener('popstate', () => {
    if (getHistoryState().isSecond) {
      if (isReturning) onBack();
      isReturning = false;
    } else if (isLeaving) {
      isLeaving = false;
      history.back();
    } else {
      isReturning = true;
      history.forward();
    }
  });
}

/**
 * Goes back past both history entries, which leaves the page. If the window was opened with this page, it stays open
 * until the player goes back again.
 */
export function leavePage() {
  isLeaving = true;
  history.back();
}
