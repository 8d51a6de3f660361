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

let isReturning = false;
let isLeaving = false;

/**
 * Phones have a way back in place of a key, which leaves the page. So the page stands twice in the list: whoever goes back
 * comes to it again, and is brought forward at once, before a second press. Only then `onBack` is told.
 */
export function hearWayBack(onBack: () => void) {
  // Browsers skip what a page has put there before anybody touched it.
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

/** Past both. In a window that began here, the player's next press closes that. */
export function leave() {
  isLeaving = true;
  history.back();
}
