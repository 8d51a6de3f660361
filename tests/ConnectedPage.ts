import { vi } from 'vitest';
import type { LoginScene } from '#core/start/LoginScene';
import { settings } from '#data/settings';
import { UIInfo } from '#data/UIInfo';
import { Button } from '#engine/button';
import type { Component, ComponentClass } from '#engine/component';
import { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { page } from '#engine/page';
import { Picture } from '#engine/picture';
import { preloadScene, scenes } from '#engine/scenes';
import type { RezUrideScene } from '#game/scene/RezUrideScene';
import { ITarvel } from '#network/ITarvel';
import { TestApp } from '#testing/TestApp';

/** Texts that change every second, such as "12", "9s" and "04:59". */
const COUNTDOWN = /^\d+s?$|\d:\d\d/;

/** Pictures that contain information, such as cards. All others are decoration. */
const MEANINGFUL_PICTURE = /^(avatar|card|glyph|icon)\//;

/**
 * The texts or pictures of the buttons that lead from the lobby to a game with a chosen stake, and through its results. If
 * several are visible, the player taps the first one.
 */
const BUTTON_CONTENTS = ['CREATE TABLE', 'glyph/edit', 'I AM READY', 'Leave', 'Continue', 'Classic'];

const isVisible = (node: Node): boolean =>
  node.isLive && node.opacity > 0 && (!node.parent || isVisible(node.parent));

const findButtonAround = (node: Node | null): Button | null =>
  node && (node.getComponent(Button) ?? findButtonAround(node.parent));

/** The game in a browser page that is connected to a real server. */
export class ConnectedPage {
  readonly #app = new TestApp();
  #isHidden = false;

  constructor(port: number, storedItems: ReadonlyMap<string, string>, now: number) {
    this.#app.now = now;
    for (const [key, value] of storedItems) this.#app.storage.set(key, value);
    // `TestApp` simulates the server. Use the real connection instead.
    for (const method of ['sendMsg', 'isConnected', 'connect'] as const)
      vi.mocked(ITarvel[method]).mockRestore();
    Object.assign(settings.server, { host: '127.0.0.1', webPort: port });
  }

  async logIn() {
    const startScreen = scenes.show(await preloadScene(UIInfo.LOGIN_SCENE.name));
    (startScreen.getComponentByName(UIInfo.LOGIN_SCENE.name) as LoginScene).onBtnGuestLoginClicked();
  }

  /** The items in the browser's local storage, which survive a reload of the page. */
  get storedItems(): ReadonlyMap<string, string> {
    return this.#app.storage;
  }

  setHidden(isHidden: boolean) {
    this.#isHidden = isHidden;
    page.emit(isHidden ? 'hide' : 'show');
  }

  async advanceTime(seconds: number) {
    this.#app.advanceTime(seconds, this.#isHidden);
    await this.#app.waitUntilLoaded();
  }

  /** Fails the test if the game has reported an error. */
  close() {
    this.#app.ignoreMissingPictures();
    return this.#app.close();
  }

  get #topPopup() {
    return scenes.current!.getChildByName('VXPopUpManager')?.children.at(-1);
  }

  get #table() {
    const scene = scenes.current!.getComponentByName(UIInfo.GIN_RUMMY_SCENE.name) as RezUrideScene | null;
    return scene?.hasGameCore ? scene.controller : null;
  }

  /** Returns the visible components of the topmost popup, or of the scene if no popup is open. */
  #findVisible<C extends Component>(Class: ComponentClass<C>) {
    const root = this.#topPopup ?? scenes.current!;
    return root.getComponentsBelow(Class).filter(({ node }) => isVisible(node));
  }

  /** Describes the visible popup, texts, pictures and buttons, without decoration and countdowns. */
  describe() {
    const texts = this.#findVisible(Label).map(({ string }) => string);
    const pictures = this.#findVisible(Picture).map(({ frame }) => frame);
    return {
      popup: this.#topPopup?.name,
      texts: texts.filter((text) => text && !COUNTDOWN.test(text)).sort(),
      pictures: pictures.filter((name) => MEANINGFUL_PICTURE.test(name)).sort(),
      enabledButtons: this.#findVisible(Button).filter(({ interactable }) => interactable).length,
    };
  }

  /** Returns the button that the player taps next. Null while they have to wait. */
  findNextButton(): { readonly name: string; readonly node: Node } | null {
    const contents = [
      ...this.#findVisible(Label).map(({ node, string }) => ({ name: string, node })),
      ...this.#findVisible(Picture).map(({ node, frame }) => ({ name: frame, node })),
    ];
    for (const name of BUTTON_CONTENTS) {
      const content = contents.find(
        (content) => content.name === name && findButtonAround(content.node)?.interactable,
      );
      if (content) return content;
    }
    if (this.#topPopup || !this.#table) return null;
    const { centerSeat, piles } = this.#table;
    const tableButtons = { Knock: centerSeat.btnKnock, Pass: centerSeat.btnPass, Draw: piles.btnDraw1 };
    for (const [name, { node, interactable }] of Object.entries(tableButtons))
      if (node.isLive && interactable) return { name, node };
    return null;
  }

  tap(node: Node) {
    this.#app.tap(node);
  }
}
