import { curveOf, type Curve, type KeyFile } from './curve';

/** A skeleton as its JSON file describes it: y is up and angles are counter-clockwise, as with nodes. */
export interface SkeletonFile {
  bones: {
    name: string;
    parent?: string;
    x?: number;
    y?: number;
    rotation?: number;
    scaleX?: number;
    scaleY?: number;
  }[];
  slots?: { name: string; bone: string; attachment?: string | null; color?: string }[];
  skins?: { name: string; attachments?: SkinFile }[] | Record<string, SkinFile>;
  animations?: Record<string, AnimationFile>;
}

type SkinFile = Record<string, Record<string, RegionFile>>;

interface RegionFile {
  type?: string;
  path?: string;
  x?: number;
  y?: number;
  rotation?: number;
  scaleX?: number;
  scaleY?: number;
  width?: number;
  height?: number;
}

type PointKey = KeyFile & { x?: number; y?: number };

interface AnimationFile {
  bones?: Record<
    string,
    { rotate?: (KeyFile & { angle?: number; value?: number })[]; translate?: PointKey[]; scale?: PointKey[] }
  >;
  slots?: Record<
    string,
    { color?: (KeyFile & { color: string })[]; attachment?: { time?: number; name: string | null }[] }
  >;
}

/** Where each number of a bone lies in the pose. */
export const BONE = { x: 0, y: 1, angle: 2, scaleX: 3, scaleY: 4, size: 5 };

export interface Region {
  picture: string;
  x: number;
  y: number;
  angle: number;
  scaleX: number;
  scaleY: number;
  width: number;
  height: number;
}

/** Moves `width` numbers of the pose that lie side by side. */
export interface Timeline {
  at: number;
  width: number;
  /** Rotations go the shorter way round. */
  isAngle: boolean;
  times: number[];
  curves: Curve[];
  /** For each key `width` numbers: what it sets. */
  values: number[];
}

export interface Animation {
  name: string;
  duration: number;
  timelines: Timeline[];
  attachments: { slot: number; times: number[]; names: (string | null)[] }[];
}

export interface SkeletonData {
  /** For each bone the index of its parent, which always comes before it. */
  parents: number[];
  slots: { name: string; bone: number; attachment: string | null }[];
  /** Bones first, then four numbers of colour for each slot. */
  pose: Float32Array;
  skins: Map<string, Map<string, Region>>;
  animations: Map<string, Animation>;
}

const color = (hex = 'ffffffff') =>
  [0, 2, 4, 6].map((at) => parseInt(hex.slice(at, at + 2) || 'ff', 16) / 255);

/** The place of a slot's attachment in a skin. */
export const attachmentKey = (slot: string, attachment: string) => `${slot}/${attachment}`;

export function readSkeleton(file: SkeletonFile): SkeletonData {
  const slotFiles = file.slots ?? [];
  const boneIndex = indexOf(file.bones, 'bone');
  const slotIndex = indexOf(slotFiles, 'slot');
  const colorsAt = file.bones.length * BONE.size;

  const pose = new Float32Array([
    ...file.bones.flatMap(({ x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1 }) => [
      x,
      y,
      rotation,
      scaleX,
      scaleY,
    ]),
    ...slotFiles.flatMap((slot) => color(slot.color)),
  ]);

  const readAnimation = (name: string, { bones = {}, slots = {} }: AnimationFile): Animation => {
    const timelines: Timeline[] = [];
    const add = <K extends KeyFile>(
      keys: K[] | undefined,
      at: number,
      width: number,
      values: (key: K) => number[],
    ) => {
      if (!keys?.length) return;
      timelines.push({
        at,
        width,
        isAngle: at < colorsAt && at % BONE.size === BONE.angle,
        times: keys.map((key) => key.time ?? 0),
        curves: keys.map(curveOf),
        values: keys.flatMap(values),
      });
    };
    // Keys of bones are relative to the setup pose.
    for (const [bone, { rotate, translate, scale }] of Object.entries(bones)) {
      const at = boneIndex(bone) * BONE.size;
      const base = (part: number) => pose[at + part]!;
      add(translate, at, 2, ({ x = 0, y = 0 }) => [base(BONE.x) + x, base(BONE.y) + y]);
      add(rotate, at + BONE.angle, 1, ({ angle, value }) => [base(BONE.angle) + (angle ?? value ?? 0)]);
      add(scale, at + BONE.scaleX, 2, ({ x = 1, y = 1 }) => [base(BONE.scaleX) * x, base(BONE.scaleY) * y]);
    }
    for (const [slot, keys] of Object.entries(slots))
      add(keys.color, colorsAt + slotIndex(slot) * 4, 4, (key) => color(key.color));
    const attachments = Object.entries(slots)
      .filter(([, { attachment }]) => attachment?.length)
      .map(([slot, { attachment }]) => ({
        slot: slotIndex(slot),
        times: attachment!.map((key) => key.time ?? 0),
        names: attachment!.map((key) => key.name),
      }));
    const ends = [...timelines, ...attachments].map(({ times }) => times.at(-1)!);
    return { name, duration: Math.max(0, ...ends), timelines, attachments };
  };

  return {
    parents: file.bones.map(({ parent }) => (parent === undefined ? -1 : boneIndex(parent))),
    slots: slotFiles.map(({ name, bone, attachment = null }) => ({
      name,
      bone: boneIndex(bone),
      attachment,
    })),
    pose,
    skins: readSkins(file.skins),
    animations: new Map(
      Object.entries(file.animations ?? {}).map(([name, animation]) => [
        name,
        readAnimation(name, animation),
      ]),
    ),
  };
}

function indexOf(list: { name: string }[], kind: string) {
  const indexes = new Map(list.map(({ name }, index) => [name, index]));
  return (name: string) => {
    const index = indexes.get(name);
    if (index === undefined) throw new Error(`no ${kind} is called "${name}"`);
    return index;
  };
}

/** Only pictures are drawn; meshes, paths and boxes are left out. */
function readSkins(skins: SkeletonFile['skins'] = []) {
  const list = Array.isArray(skins)
    ? skins.map(({ name, attachments = {} }) => [name, attachments] as const)
    : Object.entries(skins);
  return new Map(
    list.map(([skin, slots]) => {
      const regions = new Map<string, Region>();
      for (const [slot, attachments] of Object.entries(slots))
        for (const [name, region] of Object.entries(attachments)) {
          if ((region.type ?? 'region') !== 'region') continue;
          const {
            path = name,
            x = 0,
            y = 0,
            rotation = 0,
            scaleX = 1,
            scaleY = 1,
            width = 0,
            height = 0,
          } = region;
          regions.set(attachmentKey(slot, name), {
            picture: path,
            x,
            y,
            angle: rotation,
            scaleX,
            scaleY,
            width,
            height,
          });
        }
      return [skin, regions];
    }),
  );
}
