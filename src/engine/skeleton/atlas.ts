import { Rectangle, Texture, type TextureSource } from 'pixi.js';

interface Page {
  image: string;
  regions: { name: string; fields: Map<string, string> }[];
}

/**
 * Reads the text that describes a skeleton's pictures: pages parted by empty lines, each with the name of its image
 * and its regions, whose fields are written as `name: value`.
 */
function readPages(text: string): Page[] {
  return text
    .split(/\r?\n\s*\r?\n/)
    .map((block) => block.split(/\r?\n/).filter((line) => line.trim()))
    .filter((lines) => lines.length)
    .map(([image, ...lines]) => {
      const page: Page = { image: image!.trim(), regions: [] };
      for (const line of lines) {
        const [name = '', value] = line.split(':').map((part) => part.trim());
        if (value === undefined) page.regions.push({ name, fields: new Map() });
        else page.regions.at(-1)?.fields.set(name, value);
      }
      return page;
    });
}

export async function readAtlas(text: string, load: (image: string) => Promise<TextureSource>) {
  const pictures = new Map<string, Texture>();
  for (const { image, regions } of readPages(text)) {
    const source = await load(image);
    for (const { name, fields } of regions) {
      const pair = (field: string) => (fields.get(field) ?? '0,0').split(',').map(Number) as [number, number];
      const [x, y] = pair('xy');
      const [width, height] = pair('size');
      const isTurned = fields.get('rotate') === 'true' || fields.get('rotate') === '90';
      const frame = isTurned ? new Rectangle(x, y, height, width) : new Rectangle(x, y, width, height);
      const rotation = isTurned ? { rotate: 2, orig: new Rectangle(0, 0, width, height) } : {};
      pictures.set(name, new Texture({ source, frame, ...rotation }));
    }
  }
  return pictures;
}
