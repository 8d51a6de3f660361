// Data stored with an entry in the browser's history. It survives a page reload.

interface HistoryState {
  /** Where the player wanted to go when the page was reloaded. */
  wish?: string | null;
  /** Whether this is the second of two history entries for the page. Going back from here leads to the same page. */
  isSecond?: boolean;
}

const getHistoryState = () => (history.state ?? {}) as HistoryState;

const changeHistoryState = (changes: HistoryState) =>
  history.replaceState({ ...getHistoryState(), ...changes }, '');

export const keepDestination = (destination: string) => changeHistoryState({ wish: destination });

/** Returns where the player wanted to go before the page was reloaded, and forgets it. */
export function takeDestination() {
  const { wish: destination = null } = getHistoryState();
  changeHistoryState({ wish: null });
  return destination;
}

/** Set while the game returns to the second history entry because the player went back. */
let isReturning = false;
/** Set by `leavePage` while the browser goes back to the first history entry. */
let isLeaving = false;

/**
 * Calls `onBack` when the player goes back in the browser, which is also what the back key does on phones. Normally,
 * going back leaves the page. To prevent that, the page has two history entries: going back leads from the second to
 * the first, then the game immediately returns to the second and calls `onBack`.
 */
export function handleBackNavigation(onBack: () => void) {
  // Wait for a touch: browsers skip history entries that a page adds before the player has touched it.
  addEventListener('pointerup', () => {
    if (!getHistoryState().isSecond) history.pushState({ isSecond: true }, '');
  });
  addEventListener('popstate', () => {
    const isOnSecondEntry = getHistoryState().isSecond;
    if (isOnSecondEntry) {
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
 * Goes back past both history entries, which leaves the page. If the window has no earlier page, this one stays open
 * until the player goes back again.
 */
export function leavePage() {
  isLeaving = true;
  history.back();
}
