import { afterEach, expect, it, vi } from 'vitest';
import { runtime } from '#data/Config';
import { input } from '#engine/input';
import { Label } from '#engine/label';
import { loop } from '#engine/loop';
import { make, Node } from '#engine/node';
import { Picture } from '#engine/picture';
import { root } from '#engine/root';
import { scenes } from '#engine/scenes';
import { Skeleton } from '#engine/skeleton/skeleton';
import { loader2 } from '../loader/VXLoader2';
import { LanguageData } from '../util/LanguageData';
import { DropDownMenu, DropDownMenuItem } from './DropDownMenu';
import { RCardFrameCache } from './frameCaches';
import { LocalizedLabel, LocalizedSprite } from './localized';
import { MsgPop } from './MsgPop';
import { SpineCtrl } from './SpineCtrl';
import { VXPopUpView } from './VXPopUpView';

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  root.removeAllChildren();
  runtime.needDisableEffect = false;
});

/** A tap in the middle of a node. */
function tap(node: Node) {
  const { x, y } = node.toScene();
  input.press(x, y);
  input.release(x, y);
}

it('a menu opens with a tap, and the next tap chooses', () => {
  const menu = make(DropDownMenu, { width: 100, height: 40 });
  menu.label = make(Label);
  menu.list = new Node({ y: -20, active: false });
  menu.itemPrefab = () => {
    const item = make(DropDownMenuItem, { width: 100, height: 40 });
    item.label = make(Label);
    item.mark = new Node();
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
  const marks = menu.list.getComponentsBelow(DropDownMenuItem).map(({ mark }) => mark.active);
  expect(marks).toEqual([false, true]);
});

it('a bubble fits what is said, shows an emoji as its picture, and goes after three seconds', () => {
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

it('a deck shows the back for a face that did not come', () => {
  vi.spyOn(loader2, 'loadRes').mockImplementation((path, _kind, done) =>
    done(path.includes('R_2_') ? 'gone' : null, null),
  );
  const deck = make(RCardFrameCache);
  root.add(deck);
  const faces = [3, 4, 51, 52].map((card) => deck.getCardFrameWithID(card));
  const path = 'resources/RummyScene/RPoker/R_';
  expect(faces).toEqual([`${path}A_black_spade.png`, 'card/back', `${path}K_black_spade.png`, 'card/joker']);
});

it('a skeleton goes where effects are too slow', () => {
  runtime.needDisableEffect = true;
  vi.stubGlobal('fetch', () => new Promise(() => {}));
  const skeleton = make(Skeleton);
  skeleton.path = 'logo';
  skeleton.node.addComponent(SpineCtrl);
  root.add(skeleton);
  loop.step(0.1);
  expect(skeleton.path).toBe('');
});

it('texts and pictures follow the language', () => {
  const label = make(Label);
  const picture = make(Picture);
  label.node.addComponent(LocalizedLabel).phrase = 'label_text.training';
  picture.node.addComponent(LocalizedSprite).spriteFrameSet = [
    { language: 'hi', spriteFrame: '' },
    { language: 'en', spriteFrame: 'white' },
  ];
  scenes.show(() => new Node({}, label, picture));
  expect([label.string, picture.frame]).toEqual(['Training', 'white']);
  label.string = picture.frame = '';
  LanguageData.updateSceneRenderers();
  expect([label.string, picture.frame]).toEqual(['Training', 'white']);
});

it('a plain popup goes with a tap on its background, and so do its listeners', () => {
  const view = make(VXPopUpView);
  view.imgBg = new Node({ width: 100, height: 100 });
  view.node.add(view.imgBg);
  const removeListenerWithTarget = vi.fn();
  view.setNetClient({ removeListenerWithTarget });
  const canvas = root.addChild(new Node());
  canvas.add(view);
  view.onAddToCanvas(canvas);
  tap(view.imgBg);
  loop.step(0.1);
  expect(view.node.isDestroyed).toBe(true);
  expect(removeListenerWithTarget).toHaveBeenCalledWith(view);
});
