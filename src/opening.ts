// What the page does until the game is there: shows how much has come, and reads the first pictures.
import { openCard, readAhead } from '#engine/ahead';

const opening = document.getElementById('opening')!;
const [, bar, failure] = opening.children as HTMLCollectionOf<HTMLElement>;
const files = document.querySelectorAll<HTMLLinkElement>('[rel=stylesheet], [rel$=preload]');

openCard();
for (const { href } of files) if (href.endsWith('.webp')) readAhead(href);

let come = 0;
new PerformanceObserver((list) => {
  come += list.getEntries().length;
  (bar!.firstElementChild as HTMLElement).style.translate = `${Math.min(come / files.length - 1, 0) * 100}%`;
}).observe({ type: 'resource', buffered: true });

// The game fades in over it.
addEventListener('animationend', () => opening.remove(), { once: true });

// Both take browsers a moment the first time.
void localStorage.length;
new Intl.Segmenter();

import('./main').catch((error: unknown) => {
  console.error(error);
  failure!.hidden = false;
  addEventListener('click', () => location.reload());
});
