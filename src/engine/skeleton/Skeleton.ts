import { Container, Matrix, Sprite, type Texture } from 'pixi.js';
import { Component } from '../component';
import { fetchJson, fetchText } from '../files';
import { loadImage } from '../pictures';
import { report } from '../report';
import { readAtlas } from './atlas';
import { attachmentKey, readSkeleton, type Region, type SkeletonData, type SkeletonFile } from './data';
import { placeBones, Player } from './player';

const FOLDER = '/Skeletons/';

interface Loaded {
  data: SkeletonData;
  pictures: Map<string, Texture>;
}

const loads = new Map<string, Promise<Loaded>>();

async function read(path: string): Promise<Loaded> {
  const [file, atlas] = await Promise.all([
    fetchJson<SkeletonFile>(`${FOLDER}${path}.json`),
    fetchText(`${FOLDER}${path}.atlas`),
  ]);
  const folder = path.replace(/[^/]*$/, '');
  return {
    data: readSkeleton(file),
    pictures: await readAtlas(atlas, (image) => loadImage(FOLDER + folder + image)),
  };
}

/** Loads a skeleton once; from then on it shows as soon as its name is set. */
export function loadSkeleton(path: string): Promise<Loaded> {
  let loading = loads.get(path);
  if (!loading) {
    loading = read(path);
    loads.set(path, loading);
    loading.catch((error: unknown) => {
      loads.delete(path);
      report.problem(`Missing skeleton: ${path}`, error);
    });
  }
  return loading;
}

/**
 * Plays the animations of a skeleton on its node. What is asked of it before its data are there is done when they
 * come; a missing skeleton draws nothing.
 */
export class Skeleton extends Component {
  static override readonly className: string = 'Skeleton';

  /** 0 holds the present moment. */
  timeScale = 1;
  onComplete: ((animation: string) => void) | null = null;

  #path = '';
  #skin = 'default';
  #player: Player | null = null;
  #pictures = new Map<string, Texture>();
  #matrices = new Float32Array(0);
  #sprites: Sprite[] = [];
  #waiting: ((player: Player) => void)[] = [];

  get path() {
    return this.#path;
  }
  set path(path) {
    this.#path = path;
    loadSkeleton(path).then(
      (loaded) => {
        if (path === this.#path && !this.node.isDestroyed) this.#show(loaded);
      },
      () => {},
    );
  }

  get skin() {
    return this.#skin;
  }
  set skin(skin) {
    this.#skin = skin;
    this.#draw();
  }

  /** The name of the animation that is playing. */
  get animation() {
    return this.#player?.animation ?? '';
  }

  play(animation: string, isLoop = false) {
    this.#ask((player) => player.play(animation, isLoop));
  }

  /** After the one before, or `delay` seconds after its beginning. */
  queue(animation: string, isLoop = false, delay = 0) {
    this.#ask((player) => player.queue(animation, isLoop, delay));
  }

  setMix(from: string, to: string, seconds: number) {
    this.#ask((player) => player.setMix(from, to, seconds));
  }

  /** Goes ahead by `seconds` at once. */
  advance(seconds: number) {
    this.#ask((player) => player.advance(seconds));
  }

  clear() {
    this.#ask((player) => player.clear());
  }

  override update(dt: number) {
    if (!this.#player || !this.timeScale) return;
    this.#player.advance(dt * this.timeScale);
    this.#draw();
  }

  #ask(what: (player: Player) => void) {
    if (!this.#player) {
      this.#waiting.push(what);
      return;
    }
    try {
      what(this.#player);
    } catch (error) {
      report.problem(`Skeleton ${this.#path}: ${(error as Error).message}`);
    }
    this.#draw();
  }

  #show({ data, pictures }: Loaded) {
    this.#pictures = pictures;
    this.#player = new Player(data);
    this.#player.onComplete = (animation) => this.onComplete?.(animation);
    this.#matrices = new Float32Array(data.parents.length * 6);
    this.#sprites = data.slots.map(() => new Sprite({ anchor: 0.5 }));
    this.node.drawn = new Container({ children: this.#sprites });
    for (const what of this.#waiting.splice(0)) this.#ask(what);
    this.#draw();
  }

  #region(slot: string, attachment: string): Region | undefined {
    const { skins } = this.#player!.data;
    const key = attachmentKey(slot, attachment);
    return skins.get(this.#skin)?.get(key) ?? skins.get('default')?.get(key);
  }

  #draw() {
    const player = this.#player;
    if (!player) return;
    placeBones(player.data, player.pose, this.#matrices);
    const colorsAt = player.pose.length - this.#sprites.length * 4;
    this.#sprites.forEach((sprite, index) => {
      const { name, bone } = player.data.slots[index]!;
      const attachment = player.attachments[index]!;
      const region = attachment === null ? undefined : this.#region(name, attachment);
      const picture = region && this.#pictures.get(region.picture);
      sprite.visible = !!picture;
      if (!region || !picture) return;
      if (sprite.texture !== picture) sprite.texture = picture;
      place(sprite, region, this.#matrices, bone * 6);
      const [red, green, blue, alpha] = player.pose.subarray(colorsAt + index * 4) as unknown as number[];
      sprite.alpha = alpha!;
      sprite.tint =
        (Math.round(red! * 255) << 16) | (Math.round(green! * 255) << 8) | Math.round(blue! * 255);
    });
  }
}

const own = new Matrix();
const whole = new Matrix();
const RADIANS = Math.PI / 180;

/** The skeleton's space has y up, the sprite's y down: both are mirrored on the way. */
function place(sprite: Sprite, region: Region, bones: Float32Array, at: number) {
  const { width, height } = sprite.texture;
  const scaleX = (region.scaleX * (region.width || width)) / width;
  const scaleY = (region.scaleY * (region.height || height)) / height;
  const cos = Math.cos(region.angle * RADIANS);
  const sin = Math.sin(region.angle * RADIANS);
  own.set(cos * scaleX, -sin * scaleX, sin * scaleY, cos * scaleY, region.x, -region.y);
  whole.set(bones[at]!, -bones[at + 1]!, -bones[at + 2]!, bones[at + 3]!, bones[at + 4]!, -bones[at + 5]!);
  sprite.setFromMatrix(whole.append(own));
}
