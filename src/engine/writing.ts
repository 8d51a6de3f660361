import type { BitmapText, RenderGroup, Text, WebGLRenderer } from 'pixi.js';

/** Milliseconds of a frame, from its begin, in which texts are written. */
const TIME = 8;
/** What has waited gets so many, also where the frame's time is up: on a slow phone it always is. */
const LEAST = 4;

/**
 * Letters are slow to draw, and a screen that opens brings a hundred texts. Each frame writes those that it has time for.
 * The others follow in the next frames, and show until then what they showed before.
 */
export class Writing {
  #begin = 0;
  #hasWaited = false;
  /** Set as the frame comes to its first text. */
  #end = 0;
  /** What holds texts that wait. */
  readonly #unfinished = new Set<RenderGroup>();

  constructor({ uid, renderPipes: { text: texts, bitmapText: counters, batch } }: WebGLRenderer) {
    const write = texts.addRenderable.bind(texts);
    texts.addRenderable = (text: Text, instructions) => {
      const letters = text._gpuData[uid];
      if (letters?.currentKey === text.styleKey || this.#hasTimeFor(text)) write(text, instructions);
      else if (letters?.texture) batch.addToBatch(letters, instructions);
    };
    const count = counters.addRenderable.bind(counters);
    // To show another number is nothing: only the first one takes long.
    counters.addRenderable = (counter: BitmapText, instructions) => {
      if (counter._gpuData[uid] || this.#hasTimeFor(counter)) count(counter, instructions);
    };
  }

  #hasTimeFor({ parentRenderGroup }: Text | BitmapText) {
    const now = performance.now();
    this.#end ||= Math.max(this.#begin + TIME, this.#hasWaited ? now + LEAST : 0);
    if (now < this.#end) return true;
    this.#unfinished.add(parentRenderGroup);
    return false;
  }

  get isFinished() {
    return !this.#unfinished.size;
  }

  /** A frame that began then is about to be drawn. */
  resume(begin: number) {
    this.#begin = begin;
    this.#end = 0;
    this.#hasWaited = !this.isFinished;
    for (const group of this.#unfinished) group.structureDidChange = true;
    this.#unfinished.clear();
  }
}
