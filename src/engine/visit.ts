// The browser's list of what the player has seen. What is noted there stays when the page is loaded anew.

interface Note {
  /** What the page has begun anew for. */
  wish?: string | null;
  /** Whoever goes back from here comes to the same page. */
  isSecond?: boolean;
}

const note = () => (history.state ?? {}) as Note;

const change = (changes: Note) => history.replaceState({ ...note(), ...changes }, '');

export const keepWish = (wish: string) => change({ wish });

/** It is told once. */
export function takeWish() {
  const { wish = null } = note();
  change({ wish: null });
  return wish;
}

/**
 * Phones have a way back in place of a key, which leaves the page. So the page stands twice in the list, and whoever goes
 * back is still there: `onBack` is told, and calls `stay` or lets him go on by `leave`.
 */
export function hearWayBack(onBack: () => void) {
  // Browsers skip what a page has put there before anybody touched it.
  addEventListener('pointerup', () => note().isSecond || history.pushState({ isSecond: true }, ''));
  addEventListener('popstate', () => note().isSecond || onBack());
}

export const stay = () => history.forward();
export const leave = () => history.back();
