import { fairWheel } from '#art/places';
import { Component } from '#engine/component';
import type { Node } from '#engine/node';

const DEGREES_PER_SECOND = 7;
/** How far each cabin hangs below its attachment point on the wheel. */
const CABIN_OFFSET = 18;

/** An endlessly turning Ferris wheel whose cabins stay upright. */
export class FairWheel extends Component {
  static override readonly className: string = 'FairWheel';

  spokes!: Node;
  cabins: readonly Node[] = [];
  #angle = 9;

  override update(dt: number) {
    this.#angle = (this.#angle + DEGREES_PER_SECOND * dt) % 360;
    this.spokes.angle = this.#angle;
    this.cabins.forEach((cabin, index) => {
      const cabinAngle = ((index / this.cabins.length) * 360 + this.#angle) * (Math.PI / 180);
      cabin.setPosition(
        fairWheel.radius * Math.cos(cabinAngle),
        fairWheel.radius * Math.sin(cabinAngle) - CABIN_OFFSET,
      );
    });
  }
}
