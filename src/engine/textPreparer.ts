import type { BitmapText, Container, RenderGroup, Text, WebGLRenderer } from 'pixi.js';

/** Once a frame has taken this many milliseconds, new text has to wait. */
const DRAW_TIME = 8;

/** Private PixiJS methods for the first part of drawing a view, and for drawing a single `Text` or `BitmapText`. */
interface PrivateRenderer {
  renderGroup: { _updateRenderGroups(group: RenderGroup): void };
  renderPipes: {
    text: { _updateGpuText(text: Text): void };
    bitmapText: { initGpuText(counter: BitmapText): void };
  };
}

/**
 * Draws a new screen's text before the screen is shown, over as many frames as necessary. A screen can have a hundred
 * labels, and letters are slow to draw. Without this, buttons would appear before their text.
 */
export class TextPreparer {
  /**
   * New text has to wait after this time. Infinite by default, so that a node saved as an image contains all its text.
   */
  #deadline = Infinity;
  /** The texts that have to wait, each with the function that draws it. */
  readonly #postponedTexts = new Map<Text | BitmapText, () => void>();
  /** Runs the first part of drawing a view, in which PixiJS draws the view's new text. */
  readonly #update: (view: Container) => void;

  constructor(renderer: WebGLRenderer) {
    const { uid, renderPipes } = renderer;
    const { text: textPipe, bitmapText: counterPipe } = renderPipes;
    const privateRenderer = renderer as unknown as PrivateRenderer;
    this.#update = (view) => privateRenderer.renderGroup._updateRenderGroups(view.renderGroup);

    const addText = textPipe.addRenderable.bind(textPipe);
    textPipe.addRenderable = (text: Text, instructions) => {
      const isDrawn = text._gpuData[uid]?.currentKey === text.styleKey;
      if (isDrawn || this.#hasTimeLeft) addText(text, instructions);
      else this.#postpone(text, () => privateRenderer.renderPipes.text._updateGpuText(text));
    };
    const addCounter = counterPipe.addRenderable.bind(counterPipe);
    counterPipe.addRenderable = (counter: BitmapText, instructions) => {
      // Only the first number of a counter is slow to draw.
      const wasDrawnBefore = !!counter._gpuData[uid];
      if (wasDrawnBefore || this.#hasTimeLeft) addCounter(counter, instructions);
      else this.#postpone(counter, () => privateRenderer.renderPipes.bitmapText.initGpuText(counter));
    };
  }

  get #hasTimeLeft() {
    return performance.now() < this.#deadline;
  }

  #postpone(text: Text | BitmapText, draw: () => void) {
    this.#postponedTexts.set(text, draw);
    // Makes PixiJS visit this text again in the next update.
    text.parentRenderGroup.structureDidChange = true;
  }

  /** Draws a frame that began at `frameStart`. Once `DRAW_TIME` has passed, new text is left for a later frame. */
  drawWithTimeLimit(frameStart: number, draw: () => void) {
    this.#deadline = frameStart + DRAW_TIME;
    draw();
    this.#deadline = Infinity;
  }

  /**
   * Draws a view's new text before the view itself. `frameStart` is when the current frame began, and the work can
   * continue in a later frame after each `yield`. Returns whether any text had to wait.
   */
  *prepareText(view: Container, frameStart: number): Generator<'long' | undefined, boolean> {
    this.#postponedTexts.clear();
    view.enableRenderGroup();
    this.#deadline = frameStart + DRAW_TIME;
    this.#update(view);
    this.#deadline = Infinity;
    if (!this.#postponedTexts.size) return false;
    for (const [text, draw] of this.#postponedTexts) {
      yield;
      // The player may have closed the popup with this text in the meantime.
      if (!text.destroyed) draw();
    }
    yield 'long';
    this.#update(view);
    yield;
    return true;
  }
}
