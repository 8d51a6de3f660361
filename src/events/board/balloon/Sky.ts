import { flightLayers } from '#art/places';
import { Component } from '#engine/component';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { screen } from '#engine/screen';
import { BALLOON_X } from './balloonRoute';

/**
 * The layers of scenery. `length` is the distance in pixels after which a layer repeats, and `perMile` is how many
 * pixels it moves per mile.
 */
export const LAYERS = {
  far: { length: flightLayers.far.length, perMile: 2.5 },
  clouds: { length: flightLayers.clouds.length, perMile: 2500 / 750 },
  near: { length: flightLayers.near.length, perMile: 512 / 50 },
} as const;

export type LayerName = keyof typeof LAYERS;

export const MILES_PER_SIGNPOST = 50;

interface Signpost {
  readonly node: Node;
  readonly label: Label;
}

/** The scenery behind the balloon: three layers that scroll endlessly at different speeds. */
export class Sky extends Component {
  static override readonly className: string = 'Sky';

  layers!: Record<LayerName, Node>;
  signposts: readonly Signpost[] = [];
  #miles = 0;

  get miles() {
    return this.#miles;
  }
  set miles(miles) {
    this.#miles = miles;
    const leftEdge = -screen.width / 2;
    for (const [name, node] of Object.entries(this.layers)) {
      const { length, perMile } = LAYERS[name as LayerName];
      node.x = leftEdge - ((miles * perMile) % length);
    }
    const firstSignpost = Math.floor(miles / MILES_PER_SIGNPOST);
    this.signposts.forEach(({ node, label }, index) => {
      const signpostNumber = firstSignpost + index;
      label.string = `${signpostNumber * MILES_PER_SIGNPOST} mi`;
      node.x = leftEdge + BALLOON_X + (signpostNumber * MILES_PER_SIGNPOST - miles) * LAYERS.near.perMile;
    });
  }
}
