import { fairWheel } from '#art/places';
import { Component } from '#engine/component';
import type { Node } from '#engine/node';

/** Degrees a second. */
const SPEED = 7;
/** Cabins hang from their axles. */
const HANG = 18;

/** Turns for ever, and its cabins stay upright. */
export class FairWheel extends Component {
  static override readonly className: string = 'FairWheel';

  spokes!: Node;
  cabins: readonly Node[] = [];
  #angle = 9;

  override update(dt: number) {
    this.#angle = (this.#angle + SPEED * dt) % 360;
    this.spokes.angle = this.#angle;
    this.cabins.forEach((cabin, index) => {
      const angle = ((index / this.cabins.length) * 360 + this.#angle) * (Math.PI / 180);
      cabin.setPosition(fairWheel.radius * Math.cos(angle), fairWheel.radius * Math.sin(angle) - HANG);
    });
  }
}
