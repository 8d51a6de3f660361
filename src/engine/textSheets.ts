import {
  CanvasTextGenerator,
  CanvasTextMetrics,
  type CanvasTextOptions,
  extensions,
  ExtensionType,
  Rectangle,
  Texture,
  TextureSource,
  type GlTexture,
  type TextStyle,
  type WebGLRenderer,
} from 'pixi.js';
import { reserve } from './ahead';

/** Width and height of a sheet in pixels, and the limits for a text on it. Larger texts get a texture of their own. */
const SIDE = 1024;
const LONGEST = SIDE / 2;
const HIGHEST = SIDE / 8;
/** Maximum number of sheets, because each takes 4 MB. Texts that do not fit any more get a texture of their own. */
const SHEETS = 3;
/** The size of an area is rounded up to a multiple of these pixels, so that later texts can reuse it. */
const STEP = { width: 32, height: 8 };

const UPLOAD = 'text';
const CLEAR = new Uint8Array(4 * SIDE);

interface Row {
  y: number;
  height: number;
  /** Start of the part of the row that was never used. */
  end: number;
  free: Place[];
}

interface Place {
  row: Row;
  x: number;
  width: number;
}

/** Divides a square texture into areas for many small pictures. Each row has areas of one height. */
export class Shelves {
  #rows: Row[] = [];
  #taken = 0;

  constructor(private readonly side: number) {}

  take(width: number, height: number): Place | null {
    let place: Place | null = null;
    for (const row of this.#rows) if (row.height === height) place ??= this.#takeIn(row, width);
    if (!place) {
      const { y, height: above } = this.#rows.at(-1) ?? { y: 0, height: 0 };
      if (y + above + height > this.side) return null;
      const row = { y: y + above, height, end: 0, free: [] };
      this.#rows.push(row);
      place = this.#takeIn(row, width);
    }
    if (place) this.#taken++;
    return place;
  }

  #takeIn(row: Row, width: number): Place | null {
    // A short text must not block a long area.
    const index = row.free.findIndex((place) => place.width >= width && place.width <= 2 * width);
    if (index >= 0) return row.free.splice(index, 1)[0]!;
    if (row.end + width > this.side) return null;
    row.end += width;
    return { row, x: row.end - width, width };
  }

  /** Releases an area. When none is in use any more, the square is divided anew. */
  give(place: Place) {
    place.row.free.push(place);
    if (--this.#taken === 0) this.#rows = [];
  }
}

/** A texture that contains many texts, so that they can be drawn together. */
export class Sheet extends TextureSource {
  readonly shelves = new Shelves(SIDE);
  /** The text that is being uploaded, or null. */
  #next: { canvas: HTMLCanvasElement; place: Place } | null = null;

  constructor() {
    super({ width: SIDE, height: SIDE, alphaMode: 'premultiply-alpha-on-upload' });
    this.uploadMethodId = UPLOAD;
  }

  write(renderer: WebGLRenderer, canvas: HTMLCanvasElement, place: Place) {
    renderer.texture.initSource(this);
    this.#next = { canvas, place };
    this.update();
    this.#next = null;
  }

  upload(card: GlTexture, gl: WebGL2RenderingContext) {
    if (card.width !== SIDE) {
      reserve(gl, SIDE, SIDE);
      Object.assign(card, { width: SIDE, height: SIDE });
    }
    if (!this.#next) return;
    // Upload the whole area, so that nothing of an earlier text remains beside the new one. If the area is longer than
    // the canvas, the transparent pixels at the end of the canvas separate the two texts.
    const { canvas, place } = this.#next;
    const { row, x } = place;
    const width = Math.min(place.width, canvas.width);
    gl.texSubImage2D(gl.TEXTURE_2D, 0, x, row.y, width, row.height, gl.RGBA, gl.UNSIGNED_BYTE, canvas);
    // The row of pixels above may still show a text from before the sheet was divided anew, so clear it.
    if (row.y) gl.texSubImage2D(gl.TEXTURE_2D, 0, x, row.y - 1, width, 1, gl.RGBA, gl.UNSIGNED_BYTE, CLEAR);
  }
}

extensions.add({
  type: ExtensionType.TextureUploaderWebGL,
  name: UPLOAD,
  ref: {
    id: UPLOAD,
    upload: (sheet: Sheet, card: GlTexture, gl: WebGL2RenderingContext) => sheet.upload(card, gl),
  },
});

const roundUp = (length: number, step: number) => Math.ceil(length / step) * step;

/**
 * Makes the last texture unit the current one. PixiJS uploads new textures to the current unit, and some drivers then
 * show nothing if a text is drawn from that unit.
 */
function restUnits({ texture, limits }: WebGLRenderer) {
  for (const plain of [Texture.WHITE, Texture.EMPTY]) texture.bind(plain, limits.maxTextures - 1);
}

/**
 * Lets PixiJS put many texts on shared textures. By default each text has its own, and a graphics card can draw from
 * only a few at a time.
 */
export function shareSheets(renderer: WebGLRenderer) {
  const system = renderer.canvasText;
  const [writeAlone, returnAlone] = [system.getTexture.bind(system), system.returnTexture.bind(system)];
  const sheets: Sheet[] = [];
  const places = new WeakMap<Texture, Place>();

  function findPlace(width: number, height: number) {
    for (let i = 0; i < SHEETS; i++) {
      const sheet = (sheets[i] ??= new Sheet());
      const place = sheet.shelves.take(width, height);
      if (place) return { sheet, place };
    }
    return null;
  }

  function write(text: string, style: TextStyle, resolution: number): Texture | null {
    if (!('texStorage2D' in renderer.gl)) return null;
    const { width, height } = CanvasTextMetrics.measureText(text || ' ', style);
    if (width * resolution > LONGEST || height * resolution > HIGHEST) return null;
    const { frame, canvasAndContext } = CanvasTextGenerator.getCanvasAndContext({ text, style, resolution });
    const canvas = canvasAndContext.canvas as HTMLCanvasElement;
    const { width: wide, height: high } = frame;
    // Leave at least one transparent pixel between two texts.
    const found =
      wide < canvas.width && high < canvas.height
        ? findPlace(
            Math.min(roundUp(wide + 1, STEP.width), canvas.width),
            Math.min(roundUp(high + 1, STEP.height), canvas.height),
          )
        : null;
    found?.sheet.write(renderer, canvas, found.place);
    CanvasTextGenerator.returnCanvasAndContext(canvasAndContext);
    if (!found) return null;
    const texture = new Texture({
      source: found.sheet,
      frame: new Rectangle(found.place.x, found.place.row.y, wide, high),
      orig: new Rectangle(0, 0, wide / resolution, high / resolution),
    });
    places.set(texture, found.place);
    return texture;
  }

  system.getTexture = ((options: CanvasTextOptions) => {
    const { text, style, resolution = 1 } = options;
    restUnits(renderer);
    return write(String(text), style as TextStyle, resolution) ?? writeAlone(options);
  }) as typeof system.getTexture;
  system.returnTexture = (texture) => {
    const place = places.get(texture);
    if (!place) return returnAlone(texture);
    (texture.source as Sheet).shelves.give(place);
    texture.destroy();
  };
}
