import { Matrix, type Texture } from 'pixi.js';
import { createCurve, type KeyFile } from './curve';
import {
  BONE,
  COLOR_SIZE,
  type Animation,
  type Region,
  type SkeletonData,
  type Skin,
  type Timeline,
} from './data';

export interface SkeletonFile {
  bones?: BoneFile[];
  slots?: { name: string; bone: string; attachment?: string | null; color?: string }[];
  skins?: { name: string; attachments?: SkinFile }[];
  animations?: Record<string, AnimationFile>;
}

/** A skin's pictures, by slot name and picture name. */
type SkinFile = Record<string, Record<string, AttachmentFile>>;

interface PlaceFile {
  x?: number;
  y?: number;
  rotation?: number;
  scaleX?: number;
  scaleY?: number;
}

interface BoneFile extends PlaceFile {
  name: string;
  parent?: string;
}

interface AttachmentFile extends PlaceFile {
  type?: string;
  name?: string;
  path?: string;
  width?: number;
  height?: number;
}

interface PointKey extends KeyFile {
  x?: number;
  y?: number;
}

interface AnimationFile {
  bones?: Record<
    string,
    { translate?: PointKey[]; rotate?: (KeyFile & { angle?: number })[]; scale?: PointKey[] }
  >;
  slots?: Record<
    string,
    { color?: (KeyFile & { color: string })[]; attachment?: { time?: number; name: string | null }[] }
  >;
}

/** Minimum duration of an animation in seconds. Otherwise an animation with a single key would have no length. */
const MIN_DURATION = 1 / 60;
const RADIANS = Math.PI / 180;

/** The indexes of bones or slots, by name. */
type Indexes = ReadonlyMap<string, number>;

const getIndexesByName = (items: { name: string }[]): Indexes =>
  new Map(items.map(({ name }, index) => [name, index]));

function getByName<T>(items: ReadonlyMap<string, T>, kind: string, name: string): T {
  const item = items.get(name);
  if (item === undefined) throw new Error(`no ${kind} is called "${name}"`);
  return item;
}

/** Converts a colour such as `ff8000ff` to red, green, blue and alpha from 0 to 1. */
const parseColor = (hex = 'ffffffff') =>
  [0, 2, 4, 6].map((start) => parseInt(hex.slice(start, start + 2) || 'ff', 16) / 255);

/** Converts a skeleton file. If anything is missing, throws an error that names the missing item. */
export function readSkeleton(
  path: string,
  file: SkeletonFile,
  pictures: ReadonlyMap<string, Texture>,
): SkeletonData {
  const { bones, slots = [], skins = [], animations = {} } = file;
  if (!bones) throw new Error('the file has no bones');
  const boneIndexes = getIndexesByName(bones);
  const slotIndexes = getIndexesByName(slots);
  const setup = new Float32Array([
    ...bones.flatMap(({ x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1 }) => [
      x,
      y,
      rotation,
      scaleX,
      scaleY,
    ]),
    ...slots.flatMap(({ color }) => parseColor(color)),
  ]);
  return {
    path,
    parents: bones.map(({ name, parent }, index) => {
      const parentIndex = parent === undefined ? -1 : getByName(boneIndexes, 'bone', parent);
      if (parentIndex >= index) throw new Error(`the bone "${name}" comes before its parent`);
      return parentIndex;
    }),
    slots: slots.map(({ bone, attachment = null }) => ({
      bone: getByName(boneIndexes, 'bone', bone),
      attachment,
    })),
    setup,
    skins: new Map(
      skins.map(({ name, attachments }) => [name, readSkin(attachments, slotIndexes, pictures)]),
    ),
    animations: new Map(
      Object.entries(animations).map(([name, animation]) => [
        name,
        readAnimation(name, animation, setup, boneIndexes, slotIndexes),
      ]),
    ),
  };
}

function readSkin(attachments: SkinFile = {}, slotIndexes: Indexes, pictures: ReadonlyMap<string, Texture>) {
  const skin: Skin = Array.from(slotIndexes, () => new Map<string, Region>());
  for (const [slot, slotAttachments] of Object.entries(attachments))
    for (const [attachmentKey, attachment] of Object.entries(slotAttachments)) {
      // Attachments of other types, such as meshes, paths and boxes, are not drawn.
      if ((attachment.type ?? 'region') !== 'region') continue;
      const picture = getByName(pictures, 'picture', attachment.path ?? attachment.name ?? attachmentKey);
      skin[getByName(slotIndexes, 'slot', slot)]!.set(attachmentKey, {
        picture,
        matrix: createPictureMatrix(picture, attachment),
      });
    }
  return skin;
}

function createPictureMatrix(picture: Texture, attachment: AttachmentFile) {
  const {
    x = 0,
    y = 0,
    rotation = 0,
    scaleX = 1,
    scaleY = 1,
    width = picture.width,
    height = picture.height,
  } = attachment;
  return new Matrix()
    .scale((scaleX * width) / picture.width, (scaleY * height) / picture.height)
    .rotate(-rotation * RADIANS)
    .translate(x, -y);
}

function readAnimation(
  name: string,
  { bones = {}, slots = {} }: AnimationFile,
  setup: Float32Array,
  boneIndexes: Indexes,
  slotIndexes: Indexes,
): Animation {
  const timelines: Timeline[] = [];
  function addTimeline<K extends KeyFile>(
    start: number,
    keys: K[] = [],
    readValues: (key: K) => number[],
    isAngle = false,
  ) {
    if (!keys.length) return;
    const values = keys.map(readValues);
    timelines.push({
      start,
      valueCount: values[0]!.length,
      isAngle,
      times: keys.map(({ time = 0 }) => time),
      curves: keys.map(createCurve),
      values: values.flat(),
    });
  }
  // Bone keys are relative to the default pose.
  for (const [bone, { translate, rotate, scale }] of Object.entries(bones)) {
    const start = getByName(boneIndexes, 'bone', bone) * BONE.size;
    const getSetupValue = (part: number) => setup[start + part]!;
    addTimeline(start, translate, ({ x = 0, y = 0 }) => [
      getSetupValue(BONE.x) + x,
      getSetupValue(BONE.y) + y,
    ]);
    addTimeline(start + BONE.angle, rotate, ({ angle = 0 }) => [getSetupValue(BONE.angle) + angle], true);
    addTimeline(start + BONE.scaleX, scale, ({ x = 1, y = 1 }) => [
      getSetupValue(BONE.scaleX) * x,
      getSetupValue(BONE.scaleY) * y,
    ]);
  }

  const attachments: Animation['attachments'] = [];
  for (const [slotName, { color, attachment }] of Object.entries(slots)) {
    const slot = getByName(slotIndexes, 'slot', slotName);
    addTimeline(boneIndexes.size * BONE.size + slot * COLOR_SIZE, color, (key) => parseColor(key.color));
    if (attachment?.length)
      attachments.push({
        slot,
        times: attachment.map(({ time = 0 }) => time),
        names: attachment.map((key) => key.name),
      });
  }
  const ends = [...timelines, ...attachments].map(({ times }) => times.at(-1)!);
  return { name, duration: Math.max(MIN_DURATION, ...ends), timelines, attachments };
}
