import { Matrix, Sprite } from 'pixi.js';

/** The smallest visible movement, in the skeleton's units. */
const MIN_VISIBLE_DISTANCE = 0.25;

/**
 * A picture on a bone. Sets its matrix directly because PixiJS would convert the matrix to position, rotation and
 * scale, and back again.
 */
export class BonePicture extends Sprite {
  readonly #nextMatrix = new Matrix();

  /**
   * Stores a new position for the picture. Returns whether moving the picture there would make a visible difference.
   */
  setNextMatrix(nextMatrix: Matrix) {
    this.#nextMatrix.copyFrom(nextMatrix);
    const drawnMatrix = this.localTransform;
    const { width, height } = this.texture.orig;
    /** Returns the largest distance that any corner moves along one axis, given the matrix changes for that axis. */
    const getDistance = (widthFactorChange: number, heightFactorChange: number, centreChange: number) =>
      (Math.abs(widthFactorChange) * width + Math.abs(heightFactorChange) * height) / 2 +
      Math.abs(centreChange);
    const distanceX = getDistance(
      nextMatrix.a - drawnMatrix.a,
      nextMatrix.c - drawnMatrix.c,
      nextMatrix.tx - drawnMatrix.tx,
    );
    const distanceY = getDistance(
      nextMatrix.b - drawnMatrix.b,
      nextMatrix.d - drawnMatrix.d,
      nextMatrix.ty - drawnMatrix.ty,
    );
    return distanceX > MIN_VISIBLE_DISTANCE || distanceY > MIN_VISIBLE_DISTANCE;
  }

  /** Moves the picture to the stored position. */
  applyNextMatrix() {
    this.localTransform.copyFrom(this.#nextMatrix);
    this._onUpdate();
  }

  override updateLocalTransform() {}
}
