import { make, Node, type Child } from '#engine/node';
import { screen } from '#engine/screen';
import { ScrollView } from '#engine/scrollView';

/**
 * Creates a horizontal strip that can be longer than the screen and is then scrollable. The positions of its children
 * start at the left end and at the vertical centre of the screen.
 */
export function scrollStrip(length: number, ...children: Child[]): ScrollView {
  const made = make(ScrollView, { width: screen.width, height: screen.height });
  made.axis = 'horizontal';
  made.content.setSize(Math.max(length, screen.width), screen.height);
  const x = Math.max(0, (screen.width - length) / 2);
  made.content.add(new Node({ x, y: -screen.height / 2 }, ...children));
  return made;
}
