import { BufferImageSource, Mesh, MeshGeometry, Rectangle, Texture } from 'pixi.js';
import { Component } from './component';
import type { Node } from './node';
import { getInnerSize, requestPicture, getPadding } from './pictures';
import { screen } from './screen';

/** The look of a `Radial`: either a picture that is cut like a pie, or a plain ring in the node's colour. */
export type RadialLook = ({ frame: string } | { radius: number; width: number }) & {
  /** Angle where the shape begins, in degrees counter-clockwise from the right. The default is the top. */
  start?: number;
  isClockwise?: boolean;
};

const FULL_TURN = Math.PI * 2;
/** Number of segments in a ring, enough for a smooth look on high-resolution screens. */
const RING_SEGMENTS = 96;
/**
 * Positions along a ring, from 0 to 1. The first and last values stand for points just beyond its ends, where it fades
 * out.
 */
const RING_POSITIONS = [
  -1,
  ...Array.from({ length: RING_SEGMENTS + 1 }, (_, index) => index / RING_SEGMENTS),
  2,
];

const ringTextures = new Map<number, Texture>();

/** Returns the texture for a ring of this width in pixels: white, with transparent edges for a smooth look. */
function getRingTexture(ringWidth: number): Texture {
  let texture = ringTextures.get(ringWidth);
  if (!texture) {
    const visibleRow = [0, ...Array<number>(ringWidth).fill(255), 0];
    const transparentRow = visibleRow.map(() => 0);
    const alphas = [...transparentRow, ...visibleRow];
    const resource = new Uint8Array(alphas.flatMap((alpha) => [alpha, alpha, alpha, alpha]));
    const size = { width: visibleRow.length, height: 2 };
    const source = new BufferImageSource({ resource, ...size, alphaMode: 'premultiplied-alpha' });
    texture = new Texture({ source });
    ringTextures.set(ringWidth, texture);
  }
  return texture;
}

/**
 * Shows a fraction (`share`) of a ring or picture, for example the remaining time. The fraction can change every frame.
 */
export class Radial extends Component {
  static override readonly className: string = 'Radial';

  #look: RadialLook | null = null;
  #share = 1;
  #drawnShare = 1;
  #geometry: MeshGeometry | null = null;
  /** The rectangle of the complete shape, relative to the node's centre. y points down. */
  #bounds = new Rectangle();
  /** Where the outline changes direction, as fractions of a full turn. */
  #cornerShares = RING_POSITIONS;

  override onAttach() {
    this.node.on('resized', this.#createMesh, this);
  }

  /** Sets the picture or ring to draw. A node without a size takes the picture's size. */
  set look(look: RadialLook) {
    this.#look = look;
    this.#createMesh();
  }

  /** Looks the picture up again if it had not been loaded yet when its name was set. */
  refreshPicture() {
    this.#createMesh();
  }

  /** The visible fraction, from 0 to 1. */
  get share() {
    return this.#share;
  }
  set share(share) {
    if (share === this.#share) return;
    this.#share = share;
    // Skip changes that are too small to see: a clock moves by less than a pixel per frame.
    const pixels = Math.abs(share - this.#drawnShare) * this.#bounds.width * Math.PI * screen.pixelsPerUnit;
    if (pixels > 1 || share <= 0 || share >= 1) this.#updatePoints();
  }

  #createMesh() {
    const { node } = this;
    const look = this.#look;
    if (!look) return;
    let texture: Texture = Texture.WHITE;
    if ('frame' in look) {
      texture = requestPicture(look.frame, this);
      this.#bounds = fitPictureToNode(texture, node);
      const { left, right, top, bottom } = this.#bounds;
      const corners = [
        this.#getShareAt(left, top),
        this.#getShareAt(right, top),
        this.#getShareAt(left, bottom),
        this.#getShareAt(right, bottom),
      ];
      corners.sort((a, b) => a - b);
      this.#cornerShares = [0, ...corners, 1];
    } else {
      const { radius } = look;
      texture = getRingTexture(Math.max(1, Math.round(look.width * screen.pixelsPerUnit)));
      this.#bounds = new Rectangle(-radius, -radius, radius * 2, radius * 2);
      this.#cornerShares = RING_POSITIONS;
    }

    // Each corner has an inner and an outer point. Two triangles connect them with the points of the next corner.
    const pointCount = this.#cornerShares.length * 2;
    const indices: number[] = [];
    for (let inner = 0; inner < pointCount - 2; inner += 2) {
      const outer = inner + 1;
      const nextInner = inner + 2;
      const nextOuter = inner + 3;
      indices.push(inner, outer, nextInner, outer, nextOuter, nextInner);
    }
    this.#geometry = new MeshGeometry({
      positions: new Float32Array(pointCount * 2),
      uvs: new Float32Array(pointCount * 2),
      indices: new Uint32Array(indices),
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

  /** Returns the value of `share` at which the visible part ends in the direction of this point. */
  #getShareAt(x: number, y: number) {
    const { start = 90, isClockwise = true } = this.#look!;
    const clockwiseTurns = start / 360 - Math.atan2(-y, x) / FULL_TURN;
    const turns = isClockwise ? clockwiseTurns : -clockwiseTurns;
    // `%` keeps the sign, so turn a negative remainder into a share from 0 to 1.
    const remainder = turns % 1;
    return (remainder + 1) % 1;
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
    const pixelSize = 1 / screen.pixelsPerUnit;
    // A complete ring has no ends to fade out.
    const fadeShare = ring && share > 0 && share < 1 ? pixelSize / (ring.radius * FULL_TURN) : 0;
    this.#drawnShare = this.#share;
    let index = 0;
    const addPoint = (x: number, y: number, u: number, v: number) => {
      positions[index] = x;
      positions[index + 1] = y;
      uvs[index] = u;
      uvs[index + 1] = v;
      index += 2;
    };
    for (const cornerShare of this.#cornerShares) {
      const isEnd = fadeShare > 0 && (cornerShare < 0 || cornerShare > 1);
      let turns = Math.min(Math.max(cornerShare, 0), share);
      if (isEnd) turns += Math.sign(cornerShare) * fadeShare;
      const angle = (start / 360 + (isClockwise ? -turns : turns)) * FULL_TURN;
      const x = Math.cos(angle);
      const y = -Math.sin(angle);
      if (ring) {
        const inner = ring.radius - ring.width - pixelSize;
        const outer = ring.radius + pixelSize;
        // The first row of the ring's texture is transparent.
        const row = isEnd ? 0.25 : 0.75;
        addPoint(x * inner, y * inner, 0, row);
        addPoint(x * outer, y * outer, 1, row);
      } else {
        const distanceToSide = Math.max(left / x, right / x);
        const distanceToTopOrBottom = Math.max(top / y, bottom / y);
        const distance = Math.min(distanceToSide, distanceToTopOrBottom);
        const edgeX = x * distance;
        const edgeY = y * distance;
        addPoint(0, 0, -left / width, -top / height);
        addPoint(edgeX, edgeY, (edgeX - left) / width, (edgeY - top) / height);
      }
    }
    geometry.getBuffer('aPosition').update();
    geometry.getBuffer('aUV').update();
  }
}

/**
 * Returns the rectangle that a picture covers on its node, including its shadow. A node without a size takes the
 * picture's size.
 */
function fitPictureToNode(picture: Texture, node: Node) {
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
