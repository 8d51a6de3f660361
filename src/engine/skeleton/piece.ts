import { Matrix, Sprite } from 'pixi.js';

/** In units of the skeleton. */
const VISIBLE = 0.25;

/** A picture on a bone. PixiJS would split its matrix into place, turn and scale, only to put that together again. */
export class Piece extends Sprite {
  readonly #place = new Matrix();

  /** Answers whether it lies visibly beside where it is drawn. */
  put(place: Matrix) {
    const { a, b, c, d, tx, ty } = this.localTransform;
    const { width, height } = this.texture.orig;
    const isFar = (x: number, y: number, middle: number) =>
      (Math.abs(x) * width + Math.abs(y) * height) / 2 + Math.abs(middle) > VISIBLE;
    this.#place.copyFrom(place);
    return isFar(place.a - a, place.c - c, place.tx - tx) || isFar(place.b - b, place.d - d, place.ty - ty);
  }

  /** It is drawn where it has been put. */
  settle() {
    this.localTransform.copyFrom(this.#place);
    this._onUpdate();
  }

  override updateLocalTransform() {}
}
