import { make, Node, type Child } from '#engine/node';
import { screen } from '#engine/screen';
import { ScrollView } from '#engine/scrollView';

/**
 * Creates a horizontal strip, which is scrollable if it is longer than the screen. Its children are positioned relative
 * to its left end and the vertical centre of the screen.
 */
export function scrollableStrip(width: number, ...children: Child[]): ScrollView {
  const scrollView = make(ScrollView, { width: screen.width, height: screen.height });
  scrollView.axis = 'horizontal';
  scrollView.content.setSize(Math.max(width, screen.width), screen.height);
  const x = Math.max(0, (screen.width - width) / 2);
  scrollView.content.add(new Node({ x, y: -screen.height / 2 }, ...children));
  return scrollView;
}
