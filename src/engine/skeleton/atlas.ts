import { Rectangle, Texture, type TextureSource } from 'pixi.js';

/** The PixiJS rotation code for pictures that are stored rotated to the left. */
const ROTATED_LEFT = 6;

interface Entry {
  name: string;
  fields: Map<string, string>;
}

/**
 * Splits an atlas file's text into blocks, which are separated by empty lines. A block consists of an image name and
 * the names of its pictures, each followed by lines such as `size: 16, 8`.
 */
function readBlocks(text: string): Entry[][] {
  return text
    .split(/\n\s*\n/)
    .map((block) => {
      const entries: Entry[] = [];
      for (const line of block.split('\n').filter((line) => line.trim())) {
        const [name = '', value] = line.split(':').map((part) => part.trim());
        if (value === undefined) entries.push({ name, fields: new Map() });
        else entries.at(-1)?.fields.set(name, value);
      }
      return entries;
    })
    .filter((entries) => entries.length);
}

/** Returns a skeleton's pictures by name. `loadImage` returns the image with the given file name. */
export async function readAtlas(text: string, loadImage: (image: string) => Promise<TextureSource>) {
  const pictures = new Map<string, Texture>();
  for (const [image, ...regions] of readBlocks(text)) {
    const source = await loadImage(image!.name);
    for (const region of regions) pictures.set(region.name, createPicture(source, region));
  }
  return pictures;
}

function createPicture(source: TextureSource, { name, fields }: Entry) {
  const readPair = (field: string) => {
    const [first = NaN, second = NaN] = (fields.get(field) ?? '').split(',').map(Number);
    if (isNaN(first + second)) throw new Error(`the picture "${name}" has no "${field}"`);
    return [first / source.resolution, second / source.resolution] as const;
  };
  const [x, y] = readPair('xy');
  const [width, height] = readPair('size');
  // The atlas stores pictures without their transparent borders. `offset` is measured from the lower left corner.
  const [wholeWidth, wholeHeight] = fields.has('orig') ? readPair('orig') : [width, height];
  const [left, bottom] = fields.has('offset') ? readPair('offset') : [0, 0];
  const isRotated = fields.get('rotate') === 'true';
  return new Texture({
    source,
    frame: isRotated ? new Rectangle(x, y, height, width) : new Rectangle(x, y, width, height),
    orig: new Rectangle(0, 0, wholeWidth, wholeHeight),
    trim: new Rectangle(left, wholeHeight - height - bottom, width, height),
    rotate: isRotated ? ROTATED_LEFT : 0,
  });
}
