import { Matrix, Sprite } from 'pixi.js';

/** The smallest visible movement, in units of the skeleton. */
const MIN_VISIBLE_DISTANCE = 0.25;

/**
 * A picture on a bone. Sets its matrix directly, because PixiJS would convert the matrix to position, rotation and
 * scale, and back again.
 */
export class BonePicture extends Sprite {
  readonly #nextMatrix = new Matrix();

  /** Notes a new position of the picture. Returns whether it is visibly different from where the picture is drawn. */
  setNextMatrix(place: Matrix) {
    const { a, b, c, d, tx, ty } = this.localTransform;
    const { width, height } = this.texture.orig;
    const isFar = (x: number, y: number, middle: number) =>
      (Math.abs(x) * width + Math.abs(y) * height) / 2 + Math.abs(middle) > MIN_VISIBLE_DISTANCE;
    this.#nextMatrix.copyFrom(place);
    return isFar(place.a - a, place.c - c, place.tx - tx) || isFar(place.b - b, place.d - d, place.ty - ty);
  }

  /** Draws the picture at its new position from now on. */
  applyMatrix() {
    this.localTransform.copyFrom(this.#nextMatrix);
    this._onUpdate();
  }

  override updateLocalTransform() {}
}
