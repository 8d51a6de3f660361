import type { BitmapText, Container, RenderGroup, Text, WebGLRenderer } from 'pixi.js';

/** Milliseconds of a frame, from its begin, in which texts are written as they are come to. */
const TIME = 8;

/** What PixiJS keeps for itself: the first half of drawing a view, and the writing of a text alone. */
interface Hidden {
  renderGroup: { _updateRenderGroups(group: RenderGroup): void };
  renderPipes: {
    text: { _updateGpuText(text: Text): void };
    bitmapText: { initGpuText(counter: BitmapText): void };
  };
}

/**
 * Letters are slow to draw, and a screen that opens brings a hundred texts. So they are written before it shows, in as
 * many frames as that takes: nobody sees a button without its text.
 */
export class Writing {
  /** Who does not prepare a view, such as for a photo, has time for all its texts. */
  #end = Infinity;
  /** How those texts are written that wait. */
  readonly #waiting = new Map<Text | BitmapText, () => void>();
  readonly #update: (view: Container) => void;

  constructor(renderer: WebGLRenderer) {
    const { uid, renderPipes } = renderer;
    const { text: texts, bitmapText: counters } = renderPipes;
    const hidden = renderer as unknown as Hidden;
    this.#update = (view) => hidden.renderGroup._updateRenderGroups(view.renderGroup);

    const write = texts.addRenderable.bind(texts);
    texts.addRenderable = (text: Text, instructions) => {
      if (text._gpuData[uid]?.currentKey === text.styleKey || this.#hasTime) write(text, instructions);
      else this.#wait(text, () => hidden.renderPipes.text._updateGpuText(text));
    };
    const count = counters.addRenderable.bind(counters);
    // To show another number is nothing: only the first one takes long.
    counters.addRenderable = (counter: BitmapText, instructions) => {
      if (counter._gpuData[uid] || this.#hasTime) count(counter, instructions);
      else this.#wait(counter, () => hidden.renderPipes.bitmapText.initGpuText(counter));
    };
  }

  get #hasTime() {
    return performance.now() < this.#end;
  }

  #wait(text: Text | BitmapText, write: () => void) {
    this.#waiting.set(text, write);
    // So it is come to again.
    text.parentRenderGroup.structureDidChange = true;
  }

  /** In a frame that began then: texts for which there is no time are left to the next picture. */
  hurry(begin: number, draw: () => void) {
    this.#end = begin + TIME;
    draw();
    this.#end = Infinity;
  }

  /**
   * Writes what is new in a view that is about to be drawn, in a frame that began then, and answers whether that was much.
   * The next frame may go on wherever this yields.
   */
  *prepare(view: Container, begin: number): Generator<'long' | undefined, boolean> {
    this.#waiting.clear();
    view.enableRenderGroup();
    this.#end = begin + TIME;
    this.#update(view);
    this.#end = Infinity;
    if (!this.#waiting.size) return false;
    for (const [text, write] of this.#waiting) {
      yield;
      // The player may have closed something meanwhile.
      if (!text.destroyed) write();
    }
    yield 'long';
    this.#update(view);
    yield;
    return true;
  }
}
