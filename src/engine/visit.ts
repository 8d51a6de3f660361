// Notes in the browser's history. They are kept when the page is reloaded.

interface Note {
  /** Where the player wanted to go when the page was reloaded. */
  wish?: string | null;
  /** Whether this is the second of two history entries for the page. Going back from here leads to the same page. */
  isSecond?: boolean;
}

const note = () => (history.state ?? {}) as Note;

const change = (changes: Note) => history.replaceState({ ...note(), ...changes }, '');

export const keepWish = (wish: string) => change({ wish });

/** Returns where the player wanted to go before the page was reloaded, and forgets it. */
export function takeWish() {
  const { wish = null } = note();
  change({ wish: null });
  return wish;
}

let isReturning = false;
let isLeaving = false;

/**
 * Calls `onBack` when the player goes back in the browser, which replaces the back key on phones. Normally, that leaves
 * the page. So the page has two entries in the browser's history: going back leads from the second to the first, and
 * the game returns to the second at once. Only then `onBack` is called.
 */
export function hearWayBack(onBack: () => void) {
  // Browsers skip history entries that a page has added before the player touched it.
  addEventListener('pointerup', () => note().isSecond || history.pushState({ isSecond: true }, ''));
  addEventListener('popstate', () => {
    if (note().isSecond) {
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
export function leave() {
  isLeaving = true;
  history.back();
}
