import { afterEach, expect, it, vi } from 'vitest';
import { runtime } from '#data/Config';
import { pictureFiles } from '#engine/pictures';
import { input } from '#engine/input';
import { Label } from '#engine/label';
import { loop } from '#engine/loop';
import { make, Node } from '#engine/node';
import { Picture } from '#engine/picture';
import { root } from '#engine/root';
import { scenes } from '#engine/scenes';
import { Skeleton } from '#engine/skeleton/skeleton';
import { loader2 } from '#framework/loader/VXLoader2';
import { LanguageData } from '#framework/util/LanguageData';
import { RCardFrameCache } from './frameCaches';
import { handler } from './handler';
import { LocalizedLabel, LocalizedSprite } from './localized';
import { startClean } from './memclear';
import { ResLoader } from './ResLoader';
import { SpineCtrl } from './SpineCtrl';
import { VXPopUpView } from './VXPopUpView';

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  root.removeAllChildren();
  runtime.needDisableEffect = false;
});

/** Taps the middle of a node. */
function tap(node: Node) {
  const { x, y } = node.convertToScene();
  input.press(x, y);
  input.release(x, y);
}

it("a deck returns the card back if the picture of a card's face has failed to load", () => {
  vi.spyOn(loader2, 'loadRes').mockImplementation((path, _kind, done) =>
    done(path.includes('R_2_') ? 'gone' : null, null),
  );
  const deck = make(RCardFrameCache);
  root.add(deck);
  const faces = [3, 4, 51, 52].map((card) => deck.getCardFrameWithID(card));
  const path = 'resources/RummyScene/RPoker/R_';
  expect(faces).toEqual([`${path}A_black_spade.png`, 'card/back', `${path}K_black_spade.png`, 'card/joker']);
});

it('ResLoader calls back even if the picture fails to load', async () => {
  vi.stubGlobal('fetch', () => Promise.reject(new Error('404')));
  vi.spyOn(console, 'info').mockImplementation(() => {});
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const address = await new Promise((done) => new ResLoader().load('gone.png', done));
  expect(address).toBe('gone.png');
});

it('SpineCtrl removes the skeleton if effects are disabled', () => {
  runtime.needDisableEffect = true;
  vi.stubGlobal('fetch', () => new Promise(() => {}));
  const skeleton = make(Skeleton);
  skeleton.path = 'logo';
  skeleton.node.addComponent(SpineCtrl);
  root.add(skeleton);
  loop.step(0.1);
  expect(skeleton.path).toBe('');
});

it('localized labels and pictures use the current language, even after a refresh', () => {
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

it('a tap on the background closes the popup', () => {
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

it('startClean releases unused pictures unless something is loading', () => {
  const image = () => ({ idleCheckCount: 0, release: vi.fn() });
  const [shown, old] = [image(), image()];
  pictureFiles.set('Pictures/start@2x.webp', shown as never);
  pictureFiles.set('Pictures/old@2x.webp', old as never);
  loader2.loadCount = 1;
  startClean();
  expect(old.release).not.toHaveBeenCalled();
  loader2.loadCount = 0;
  startClean();
  pictureFiles.clear();
  expect([old.release.mock.calls.length, shown.release.mock.calls.length]).toEqual([1, 0]);
});

it("handler() passes its extra values after the caller's arguments", () => {
  const target = { all: (...values: unknown[]) => values };
  expect(handler(target, target.all, ['x', 'y'])('a')).toEqual(['a', 'x', 'y']);
  expect(handler(target, target.all, 'x')('a')).toEqual(['a', 'x']);
  expect(handler(target, target.all)('a')).toEqual(['a']);
});
