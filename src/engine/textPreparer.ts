import type { BitmapText, Container, RenderGroup, Text, WebGLRenderer } from 'pixi.js';

/** Milliseconds from the start of a frame in which new texts are drawn at once. The others have to wait. */
const DRAW_TIME = 8;

/** Private methods of PixiJS: the first part of drawing a view, and drawing a single text. */
interface PrivateRenderer {
  renderGroup: { _updateRenderGroups(group: RenderGroup): void };
  renderPipes: {
    text: { _updateGpuText(text: Text): void };
    bitmapText: { initGpuText(counter: BitmapText): void };
  };
}

/**
 * Draws the texts of a new screen before it is shown, over as many frames as necessary. There can be a hundred texts,
 * and letters are slow to draw. Without this, buttons would appear before their texts.
 */
export class TextPreparer {
  /**
   * The time after which new texts have to wait. Infinite by default, so that a picture that is saved to a file
   * contains all its texts.
   */
  #deadline = Infinity;
  /** The waiting texts, each with the function that draws it. */
  readonly #waiting = new Map<Text | BitmapText, () => void>();
  readonly #update: (view: Container) => void;

  constructor(renderer: WebGLRenderer) {
    const { uid, renderPipes } = renderer;
    const { text: texts, bitmapText: counters } = renderPipes;
    const hidden = renderer as unknown as PrivateRenderer;
    this.#update = (view) => hidden.renderGroup._updateRenderGroups(view.renderGroup);

    const write = texts.addRenderable.bind(texts);
    texts.addRenderable = (text: Text, instructions) => {
      if (text._gpuData[uid]?.currentKey === text.styleKey || this.#hasTime) write(text, instructions);
      else this.#wait(text, () => hidden.renderPipes.text._updateGpuText(text));
    };
    const count = counters.addRenderable.bind(counters);
    // Only the first number of a counter is slow to draw.
    counters.addRenderable = (counter: BitmapText, instructions) => {
      if (counter._gpuData[uid] || this.#hasTime) count(counter, instructions);
      else this.#wait(counter, () => hidden.renderPipes.bitmapText.initGpuText(counter));
    };
  }

  get #hasTime() {
    return performance.now() < this.#deadline;
  }

  #wait(text: Text | BitmapText, write: () => void) {
    this.#waiting.set(text, write);
    // Lets PixiJS visit this text again in the next update.
    text.parentRenderGroup.structureDidChange = true;
  }

  /** Draws a frame that began at the given time. Texts that would take too long are left for the next frame. */
  drawInTime(frameStart: number, draw: () => void) {
    this.#deadline = frameStart + DRAW_TIME;
    draw();
    this.#deadline = Infinity;
  }

  /**
   * Draws the new texts of a view before the view itself, in a frame that began at the given time. The work may be
   * continued in the next frame after each `yield`. Returns whether any text had to wait.
   */
  *prepare(view: Container, frameStart: number): Generator<'long' | undefined, boolean> {
    this.#waiting.clear();
    view.enableRenderGroup();
    this.#deadline = frameStart + DRAW_TIME;
    this.#update(view);
    this.#deadline = Infinity;
    if (!this.#waiting.size) return false;
    for (const [text, write] of this.#waiting) {
      yield;
      // The player may have closed a popup since then.
      if (!text.destroyed) write();
    }
    yield 'long';
    this.#update(view);
    yield;
    return true;
  }
}
