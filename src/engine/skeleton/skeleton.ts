import { Container, Matrix, type Texture } from 'pixi.js';
import { Component } from '../component';
import { fetchJson, fetchText } from '../files';
import { loadImage } from '../pictures';
import type { Pixels } from '../pictureUploads';
import { report } from '../report';
import { readAtlas } from './atlas';
import { BONE, COLOR_SIZE, type SkeletonData } from './data';
import { AnimationPlayer } from './animationPlayer';
import { BonePicture } from './bonePicture';
import { MATRIX_SIZE, calculateBoneMatrices } from './pose';
import { readSkeleton, type SkeletonFile } from './readSkeleton';

const FOLDER = 'Skeletons/';

const loadedSkeletons = new Map<string, SkeletonData>();
const images = new Map<string, readonly Pixels[]>();
const loads = new Map<string, Promise<SkeletonData | null>>();

/**
 * Loads a skeleton by its path below `Skeletons/`, so that it can be shown at once. If its pictures were released
 * since, they are restored. Resolves to null on failure.
 */
export function loadSkeleton(path: string): Promise<SkeletonData | null> {
  let loading = loads.get(path);
  if (!loading) {
    loading = load(path)
      .catch((error: unknown) => {
        report.problem(`Skeleton ${path} does not show: ${(error as Error).message}`);
        return null;
      })
      .finally(() => loads.delete(path));
    loads.set(path, loading);
  }
  return loading;
}

async function load(path: string) {
  const data = loadedSkeletons.get(path) ?? (await loadFiles(path));
  await Promise.all(images.get(path)?.map((image) => image.load()) ?? []);
  return data;
}

async function loadFiles(path: string) {
  const url = FOLDER + path;
  const folder = url.slice(0, url.lastIndexOf('/') + 1);
  const [file, atlas] = await Promise.all([
    fetchJson<SkeletonFile>(`${url}.json`),
    fetchText(`${url}.atlas`),
  ]);
  const found: Pixels[] = [];
  const pictures = await readAtlas(atlas, async (name) => {
    const image = await loadImage(folder + name);
    found.push(image);
    return image;
  });
  const data = readSkeleton(path, file, pictures);
  images.set(path, found);
  loadedSkeletons.set(path, data);
  return data;
}

/** Whether pictures of the skeleton were released. It can then be shown only after they are restored. */
export const isSkeletonReleased = (path: string) =>
  images.get(path)?.some((image) => image.isReleased) ?? false;

/** Creates a skeleton from files that are already loaded. From then on it can be shown by this name. */
export async function makeSkeleton(name: string, file: SkeletonFile, atlas: string, picture: Texture) {
  const data = readSkeleton(name, file, await readAtlas(atlas, () => Promise.resolve(picture.source)));
  loadedSkeletons.set(name, data);
  return data;
}

/**
 * Plays the animations of a skeleton, whose origin is the anchor point of the node. Calls that are made while it loads
 * are carried out afterwards. A missing skeleton draws nothing.
 */
export class Skeleton extends Component {
  static override readonly className: string = 'Skeleton';

  /** Speed of the animations. 0 pauses them. */
  timeScale = 1;
  /** Called when an animation has reached its end. For a looping animation, that is the end of each round. */
  onComplete: ((animation: string) => void) | null = null;

  #path = '';
  #player: AnimationPlayer | null = null;
  #bonePictures: BonePicture[] = [];
  #boneMatrices = new Float32Array();
  #pendingCalls: ((player: AnimationPlayer) => void)[] = [];
  #pendingAnimation = '';

  /** Path of the skeleton's files below `Skeletons/`, without extension. A new path discards all earlier calls. */
  get path() {
    return this.#path;
  }
  set path(path) {
    if (path === this.#path) return;
    this.#path = path;
    this.#player = null;
    this.#pendingCalls = [];
    this.#pendingAnimation = '';
    this.node.drawable = null;
    const data = loadedSkeletons.get(path);
    if (data) this.#createPlayer(data);
    else if (path)
      void loadSkeleton(path).then((data) => {
        if (data && path === this.#path && !this.#player && !this.node.isDestroyed) this.#createPlayer(data);
      });
  }

  /** Selects a skin by name. Pictures that it does not contain are taken from the skin "default". */
  set skin(skin: string) {
    this.#callPlayer((player) => player.setSkin(skin));
  }

  /** All pictures that the skeleton can show. */
  get pictures(): Texture[] {
    const skins = [...(this.#player?.data.skins.values() ?? [])];
    return skins.flat().flatMap((regions) => [...regions.values()].map(({ picture }) => picture));
  }

  /** The name of the current animation. While the skeleton loads, this is the one that will play first. */
  get animation() {
    return this.#player?.animation ?? this.#pendingAnimation;
  }

  play(animation: string, isLoop = false) {
    this.#pendingAnimation = animation;
    this.#callPlayer((player) => player.play(animation, isLoop));
  }

  /** Plays an animation when the previous one has ended, or `delay` seconds after the previous one has started. */
  queue(animation: string, isLoop = false, delay = 0) {
    this.#pendingAnimation ||= animation;
    this.#callPlayer((player) => player.queue(animation, isLoop, delay));
  }

  /** Sets the seconds for a smooth transition from one animation to another. */
  setMix(from: string, to: string, seconds: number) {
    this.#callPlayer((player) => player.setMix(from, to, seconds));
  }

  /** Advances the animations by a number of seconds at once. */
  advance(seconds: number) {
    this.#callPlayer((player) => player.advance(seconds));
  }

  /** Stops all animations and returns to the default pose. */
  clear() {
    this.#pendingAnimation = '';
    this.#callPlayer((player) => player.clear());
  }

  override update(dt: number) {
    if (this.timeScale && this.#player?.advance(dt * this.timeScale)) this.#draw();
  }

  #callPlayer(wish: (player: AnimationPlayer) => void) {
    if (!this.#player) this.#pendingCalls.push(wish);
    else {
      wish(this.#player);
      this.#draw();
    }
  }

  #createPlayer(data: SkeletonData) {
    const player = new AnimationPlayer(data, (animation) => this.onComplete?.(animation));
    this.#player = player;
    this.#boneMatrices = new Float32Array(data.parents.length * MATRIX_SIZE);
    this.#bonePictures = data.slots.map(() => new BonePicture({ anchor: 0.5, visible: false }));
    this.node.drawable = new Container({ children: this.#bonePictures });
    for (const wish of this.#pendingCalls.splice(0)) wish(player);
    this.#draw();
  }

  #draw() {
    if (!this.#player) return;
    const { data, pose, regions } = this.#player;
    calculateBoneMatrices(data, pose, this.#boneMatrices);
    let color = data.parents.length * BONE.size;
    let hasMoved = false;
    for (let slot = 0; slot < regions.length; slot++, color += COLOR_SIZE) {
      const piece = this.#bonePictures[slot]!;
      const region = regions[slot];
      piece.alpha = region ? pose[color + 3]! : 0;
      // If a picture appears or disappears, PixiJS has to update its list for the whole screen. So a picture that was
      // shown before is not hidden, but only made transparent.
      if (!region || piece.alpha <= 0) continue;
      piece.visible = true;
      piece.texture = region.picture;
      piece.tint = (byte(pose[color]!) << 16) | (byte(pose[color + 1]!) << 8) | byte(pose[color + 2]!);
      if (
        piece.setNextMatrix(
          calculateMatrix(this.#boneMatrices, data.slots[slot]!.bone * MATRIX_SIZE, region.matrix),
        )
      )
        hasMoved = true;
    }
    // Skip movements of much less than a pixel, such as those of a figure that only breathes.
    if (hasMoved) for (const piece of this.#bonePictures) if (piece.alpha > 0) piece.applyMatrix();
  }
}

const byte = (share: number) => Math.round(share * 255);

const place = new Matrix();

/** Returns the matrix of a picture on its bone. For bones y points up, for pictures it points down. */
const calculateMatrix = (bones: Float32Array, at: number, own: Matrix) =>
  place
    .set(bones[at]!, -bones[at + 1]!, -bones[at + 2]!, bones[at + 3]!, bones[at + 4]!, -bones[at + 5]!)
    .append(own);
