import { BufferImageSource, Mesh, MeshGeometry, Rectangle, Texture } from 'pixi.js';
import { Component } from './component';
import type { Node } from './node';
import { getInnerSize, findPicture, getPadding } from './pictures';
import { screen } from './screen';

/** The look of a `Radial`: either a picture that is cut like a cake, or a plain ring in the node's colour. */
export type RadialLook = ({ frame: string } | { radius: number; width: number }) & {
  /** Angle at which the shape begins, in degrees counter-clockwise from the right. The default is the top. */
  start?: number;
  isClockwise?: boolean;
};

const FULL_TURN = Math.PI * 2;
/** Number of segments in a ring, enough for a smooth look on screens with small pixels. */
const RING_SEGMENTS = 96;
/**
 * Positions on a ring from 0 to 1. The first and the last value stand for points just beyond its ends, where the ring
 * fades out.
 */
const RING_POSITIONS = [
  -1,
  ...Array.from({ length: RING_SEGMENTS + 1 }, (_, index) => index / RING_SEGMENTS),
  2,
];

const ringTextures = new Map<number, Texture>();

/**
 * Returns the texture for a ring with this width in pixels: white, with transparent edges that make the ring look
 * smooth.
 */
function getRingTexture(pixels: number): Texture {
  let band = ringTextures.get(pixels);
  if (!band) {
    const across = [0, ...Array<number>(pixels).fill(255), 0];
    const alphas = [...across.map(() => 0), ...across];
    const resource = new Uint8Array(alphas.flatMap((alpha) => [alpha, alpha, alpha, alpha]));
    const size = { width: across.length, height: 2 };
    const source = new BufferImageSource({ resource, ...size, alphaMode: 'premultiplied-alpha' });
    ringTextures.set(pixels, (band = new Texture({ source })));
  }
  return band;
}

/** Shows a share of a circle or picture, for example the remaining time. The share may change in every frame. */
export class Radial extends Component {
  static override readonly className: string = 'Radial';

  #look: RadialLook | null = null;
  #share = 1;
  #drawnShare = 1;
  #geometry: MeshGeometry | null = null;
  /** The rectangle of the complete shape, relative to the centre of the node and with y pointing down. */
  #bounds = new Rectangle();
  /** Where the outline changes its direction, as shares of a full turn. */
  #cornerShares = RING_POSITIONS;

  override onAttach() {
    this.node.on('resized', this.#createMesh, this);
  }

  /** Sets the picture or ring to draw. A node without a size takes the size of the picture. */
  set look(look: RadialLook) {
    this.#look = look;
    this.#createMesh();
  }

  /** Looks the picture up again if it was not loaded yet when its name was set. */
  refreshPicture() {
    this.#createMesh();
  }

  /** The visible share, from 0 to 1. */
  get share() {
    return this.#share;
  }
  set share(share) {
    if (share === this.#share) return;
    this.#share = share;
    // Skip changes that are too small to be seen: a clock moves by less than a pixel per frame.
    const pixels = Math.abs(share - this.#drawnShare) * this.#bounds.width * Math.PI * screen.pixelsPerUnit;
    if (pixels > 1 || share <= 0 || share >= 1) this.#updatePoints();
  }

  #createMesh() {
    const { node } = this;
    const look = this.#look;
    if (!look) return;
    let texture: Texture = Texture.WHITE;
    if ('frame' in look) {
      texture = findPicture(look.frame, this);
      this.#bounds = getPictureBounds(texture, node);
      const { left, right, top, bottom } = this.#bounds;
      const corners = [this.#shareAt(left, top), this.#shareAt(right, top)];
      corners.push(this.#shareAt(left, bottom), this.#shareAt(right, bottom));
      this.#cornerShares = [0, ...corners.sort((a, b) => a - b), 1];
    } else {
      const { radius } = look;
      texture = getRingTexture(Math.max(1, Math.round(look.width * screen.pixelsPerUnit)));
      this.#bounds = new Rectangle(-radius, -radius, radius * 2, radius * 2);
      this.#cornerShares = RING_POSITIONS;
    }

    // Each position has an inner and an outer point. Two triangles connect them with the points of the next position.
    const size = this.#cornerShares.length * 4;
    this.#geometry = new MeshGeometry({
      positions: new Float32Array(size),
      uvs: new Float32Array(size),
      indices: new Uint32Array(
        this.#cornerShares.slice(1).flatMap((_, i) => [0, 1, 2, 1, 3, 2].map((point) => i * 2 + point)),
      ),
    });
    // Lets PixiJS draw this shape together with the pictures around it, which is faster.
    this.#geometry.batchMode = 'batch';
    this.#updatePoints();
    node.drawable = new Mesh({
      geometry: this.#geometry,
      texture,
      x: node.left + node.width / 2,
      y: -node.bottom - node.height / 2,
    });
  }

  #shareAt(x: number, y: number) {
    const { start = 90, isClockwise = true } = this.#look!;
    const turns = start / 360 - Math.atan2(-y, x) / FULL_TURN;
    return (((isClockwise ? turns : -turns) % 1) + 1) % 1;
  }

  /**
   * Moves the points of the shape. All points beyond the visible share are placed at its end, so the number of points
   * never changes.
   */
  #updatePoints() {
    const look = this.#look;
    const geometry = this.#geometry;
    if (!look || !geometry) return;
    const { start = 90, isClockwise = true } = look;
    const { left, right, top, bottom, width, height } = this.#bounds;
    const { positions, uvs } = geometry;
    const share = Math.min(Math.max(this.#share, 0), 1);
    const ring = 'radius' in look ? look : null;
    const pixel = 1 / screen.pixelsPerUnit;
    // A complete ring has no ends that could fade out.
    const fade = ring && share > 0 && share < 1 ? pixel / (ring.radius * FULL_TURN) : 0;
    this.#drawnShare = this.#share;
    let index = 0;
    const addPoint = (x: number, y: number, u: number, v: number) => {
      positions[index] = x;
      uvs[index++] = u;
      positions[index] = y;
      uvs[index++] = v;
    };
    for (const bend of this.#cornerShares) {
      const isEnd = fade > 0 && (bend < 0 || bend > 1);
      const turns = Math.min(Math.max(bend, 0), share) + (isEnd ? Math.sign(bend) * fade : 0);
      const angle = (start / 360 + (isClockwise ? -turns : turns)) * FULL_TURN;
      const x = Math.cos(angle);
      const y = -Math.sin(angle);
      if (ring) {
        const inner = ring.radius - ring.width - pixel;
        const outer = ring.radius + pixel;
        // The first row of the ring's texture is transparent.
        const row = isEnd ? 0.25 : 0.75;
        addPoint(x * inner, y * inner, 0, row);
        addPoint(x * outer, y * outer, 1, row);
      } else {
        const edge = Math.min(Math.max(left / x, right / x), Math.max(top / y, bottom / y));
        addPoint(0, 0, -left / width, -top / height);
        addPoint(x * edge, y * edge, (x * edge - left) / width, (y * edge - top) / height);
      }
    }
    geometry.getBuffer('aPosition').update();
    geometry.getBuffer('aUV').update();
  }
}

/**
 * Returns the rectangle that a picture covers on its node, including its shadow. A node without a size takes the size
 * of the picture.
 */
function getPictureBounds(picture: Texture, node: Node) {
  const { left, top } = getPadding(picture);
  const { width, height } = getInnerSize(picture);
  if (!node.width && !node.height) node.setSize(width, height);
  const scaleX = node.width / width;
  const scaleY = node.height / height;
  return new Rectangle(
    -node.width / 2 - left * scaleX,
    -node.height / 2 - top * scaleY,
    picture.width * scaleX,
    picture.height * scaleY,
  );
}
