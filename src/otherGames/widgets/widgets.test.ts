import { afterEach, expect, it, vi } from 'vitest';
import { input } from '#engine/input';
import { Label } from '#engine/label';
import { loop } from '#engine/loop';
import { make, Node } from '#engine/node';
import { Picture } from '#engine/picture';
import { root } from '#engine/root';
import { DropDownMenu, DropDownMenuItem } from './DropDownMenu';
import { MsgPop } from './MsgPop';

afterEach(() => root.removeAllChildren());

/** Taps the middle of a node. */
function tap(node: Node) {
  const { x, y } = node.convertToScene();
  input.press(x, y);
  input.release(x, y);
}

it('a drop-down menu selects the value that the player taps', () => {
  const menu = make(DropDownMenu, { width: 100, height: 40 });
  menu.label = make(Label);
  menu.list = new Node({ y: -20, active: false });
  menu.itemPrefab = () => {
    const item = make(DropDownMenuItem, { width: 100, height: 40 });
    item.label = make(Label);
    item.selectionMark = new Node();
    return item.node;
  };
  menu.node.add(menu.label, menu.list);
  root.add(menu);
  menu.texts = ['One round'];
  menu.data = [1, 3];
  expect([menu.selectedDataValue, menu.label.string, menu.list.active]).toEqual([1, 'One round', false]);
  tap(menu.node);
  tap(menu.list.children[1]!);
  expect([menu.selectedDataValue, menu.label.string, menu.list.active]).toEqual([3, '3', false]);
  const marks = menu.list
    .getComponentsBelow(DropDownMenuItem)
    .map(({ selectionMark }) => selectionMark.active);
  expect(marks).toEqual([false, true]);
});

it('a chat bubble shows text or an emoji for three seconds', () => {
  const bubble = () => {
    const [label, emoji] = [make(Label), make(Picture)];
    return { node: new Node({}, label, emoji), label, emoji };
  };
  const pop = make(MsgPop);
  pop.publicBubble = bubble();
  pop.privateBubble = bubble();
  pop.emojiFrames = ['white'];
  root.add(pop);
  const onGone = vi.fn();
  pop.node.on('node-removed', onGone);

  pop.setPopText('Well played, that was a close game and I want another one', false);
  const { node, label } = pop.publicBubble;
  expect([node.active, pop.privateBubble.node.active, node.width <= 300]).toEqual([true, false, true]);
  expect(node.width).toBeGreaterThan(label.node.width);
  pop.setPopText(':a', true);
  expect([pop.privateBubble.emoji.frame, pop.privateBubble.label.string]).toEqual(['white', '']);

  for (let i = 0; i < 31; i++) loop.step(0.1);
  expect(pop.node.isDestroyed).toBe(true);
  expect(onGone).toHaveBeenCalledOnce();
});
