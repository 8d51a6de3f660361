import { EventEmitter, WebGLRenderer } from 'pixi.js';
import 'pixi.js/graphics';
import 'pixi.js/sprite-nine-slice';
import 'pixi.js/text';
import 'pixi.js/text-bitmap';
import { input } from './input';
import { loop } from './loop';
import { root } from './root';
import { screen } from './screen';

/** A frame counts as no longer than this, so that nothing jumps after a pause. */
const LONGEST_FRAME = 0.25;
const HIDDEN_TICK = 1000;
const SHARPEST = 3;

/** The browser's page: it shows the scene, hands on pointer and keys, and drives the loop. */
class Page extends EventEmitter<{ show: []; hide: [] }> {
  readonly #renderer = new WebGLRenderer();
  #last = 0;
  #scale = 1;

  /** Resolves when the first frame can be drawn. */
  async open() {
    await this.#renderer.init({
      resolution: Math.min(devicePixelRatio, SHARPEST),
      autoDensity: true,
      antialias: true,
      backgroundColor: 0x1c0c4c,
      powerPreference: 'high-performance',
      skipExtensionImports: true,
    });
    const { canvas } = this.#renderer;
    document.body.append(canvas);
    this.fit();
    addEventListener('resize', () => this.#layOut());
    this.#listen(canvas);
    this.#run();
    // PixiJS's own developer tools look for the stage here.
    Object.assign(globalThis, { __PIXI_STAGE__: root.view, __PIXI_RENDERER__: this.#renderer });
  }

  /** Fits the scene to the window as it is now: when a scene loads, before anything aligns. */
  fit() {
    screen.fit(innerWidth, innerHeight);
    this.#layOut();
  }

  set cursor(cursor: 'default' | 'pointer') {
    this.#renderer.canvas.style.cursor = cursor;
  }

  #layOut() {
    this.#scale = Math.min(innerWidth / screen.width, innerHeight / screen.height);
    screen.pixelsPerUnit = this.#scale * this.#renderer.resolution;
    this.#renderer.resize(innerWidth, innerHeight);
    root.view.position.set(innerWidth / 2, innerHeight / 2);
    root.view.scale.set(this.#scale);
  }

  #listen(canvas: HTMLCanvasElement) {
    canvas.style.touchAction = 'none';
    const on = (type: keyof HTMLElementEventMap, hear: (x: number, y: number, event: PointerEvent) => void) =>
      canvas.addEventListener(type, (event) => {
        const { clientX, clientY } = event as PointerEvent;
        hear(
          (clientX - innerWidth / 2) / this.#scale,
          (innerHeight / 2 - clientY) / this.#scale,
          event as PointerEvent,
        );
      });
    on('pointerdown', (x, y, event) => {
      if (!event.isPrimary || event.button) return;
      canvas.setPointerCapture(event.pointerId);
      input.press(x, y);
    });
    on('pointermove', (x, y, event) => {
      if (!event.isPrimary) return;
      if (event.buttons) input.move(x, y);
      else input.hover(x, y);
    });
    on('pointerup', (x, y, event) => event.isPrimary && input.release(x, y));
    on('pointercancel', (_x, _y, event) => event.isPrimary && input.cancel());
    on('pointerleave', () => input.leave());
    addEventListener('keydown', (event) => input.key(event.key));
    document.addEventListener('visibilitychange', () => this.emit(document.hidden ? 'hide' : 'show'));
  }

  #run() {
    const frame = (time: number) => {
      requestAnimationFrame(frame);
      loop.step(Math.min((time - this.#last) / 1000, LONGEST_FRAME));
      this.#last = time;
      this.#renderer.render(root.view);
    };
    this.#last = performance.now();
    requestAnimationFrame(frame);
    // Browsers stop frames in a hidden page, but the game must go on hearing its server.
    setInterval(() => {
      if (document.hidden) loop.step(HIDDEN_TICK / 1000, true);
    }, HIDDEN_TICK);
  }
}

export const page = new Page();
