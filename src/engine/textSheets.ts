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
import { allocateTexture } from './startup';

/** Width and height of a sheet in pixels, and the limits for a text on it. Larger texts get a texture of their own. */
const SHEET_SIZE = 1024;
const MAX_TEXT_WIDTH = SHEET_SIZE / 2;
const MAX_TEXT_HEIGHT = SHEET_SIZE / 8;
/** Maximum number of sheets, because each takes 4 MB. Texts that do not fit any more get a texture of their own. */
const MAX_SHEETS = 3;
/** The size of an area is rounded up to a multiple of these pixels, so that later texts can reuse it. */
const AREA_STEP = { width: 32, height: 8 };

const UPLOADER_ID = 'text';
const TRANSPARENT_ROW = new Uint8Array(4 * SHEET_SIZE);

interface Row {
  y: number;
  height: number;
  /** Start of the part of the row that was never used. */
  end: number;
  free: Area[];
}

interface Area {
  row: Row;
  x: number;
  width: number;
}

/** Divides a square texture into areas for many small pictures. Each row has areas of one height. */
export class Shelves {
  #rows: Row[] = [];
  #usedAreas = 0;

  constructor(private readonly side: number) {}

  takeArea(width: number, height: number): Area | null {
    let place: Area | null = null;
    for (const row of this.#rows) if (row.height === height) place ??= this.#takeIn(row, width);
    if (!place) {
      const { y, height: above } = this.#rows.at(-1) ?? { y: 0, height: 0 };
      if (y + above + height > this.side) return null;
      const row = { y: y + above, height, end: 0, free: [] };
      this.#rows.push(row);
      place = this.#takeIn(row, width);
    }
    if (place) this.#usedAreas++;
    return place;
  }

  #takeIn(row: Row, width: number): Area | null {
    // A short text must not block a long area.
    const index = row.free.findIndex((place) => place.width >= width && place.width <= 2 * width);
    if (index >= 0) return row.free.splice(index, 1)[0]!;
    if (row.end + width > this.side) return null;
    row.end += width;
    return { row, x: row.end - width, width };
  }

  /** Releases an area. When none is in use any more, the square is divided anew. */
  releaseArea(place: Area) {
    place.row.free.push(place);
    if (--this.#usedAreas === 0) this.#rows = [];
  }
}

/** A texture that contains many texts, so that they can be drawn together. */
export class Sheet extends TextureSource {
  readonly shelves = new Shelves(SHEET_SIZE);
  /** The text that is being uploaded, or null. */
  #pendingText: { canvas: HTMLCanvasElement; place: Area } | null = null;

  constructor() {
    super({ width: SHEET_SIZE, height: SHEET_SIZE, alphaMode: 'premultiply-alpha-on-upload' });
    this.uploadMethodId = UPLOADER_ID;
  }

  uploadText(renderer: WebGLRenderer, canvas: HTMLCanvasElement, place: Area) {
    renderer.texture.initSource(this);
    this.#pendingText = { canvas, place };
    this.update();
    this.#pendingText = null;
  }

  upload(card: GlTexture, gl: WebGL2RenderingContext) {
    if (card.width !== SHEET_SIZE) {
      allocateTexture(gl, SHEET_SIZE, SHEET_SIZE);
      Object.assign(card, { width: SHEET_SIZE, height: SHEET_SIZE });
    }
    if (!this.#pendingText) return;
    // Upload the whole area, so that nothing of an earlier text remains beside the new one. If the area is longer than
    // the canvas, the transparent pixels at the end of the canvas separate the two texts.
    const { canvas, place } = this.#pendingText;
    const { row, x } = place;
    const width = Math.min(place.width, canvas.width);
    gl.texSubImage2D(gl.TEXTURE_2D, 0, x, row.y, width, row.height, gl.RGBA, gl.UNSIGNED_BYTE, canvas);
    // The row of pixels above may still show a text from before the sheet was divided anew, so clear it.
    if (row.y)
      gl.texSubImage2D(gl.TEXTURE_2D, 0, x, row.y - 1, width, 1, gl.RGBA, gl.UNSIGNED_BYTE, TRANSPARENT_ROW);
  }
}

extensions.add({
  type: ExtensionType.TextureUploaderWebGL,
  name: UPLOADER_ID,
  ref: {
    id: UPLOADER_ID,
    upload: (sheet: Sheet, card: GlTexture, gl: WebGL2RenderingContext) => sheet.upload(card, gl),
  },
});

const roundUp = (length: number, step: number) => Math.ceil(length / step) * step;

/**
 * Makes the last texture unit the current one. PixiJS uploads new textures to the current unit, and some drivers then
 * show nothing if a text is drawn from that unit.
 */
function selectLastTextureUnit({ texture, limits }: WebGLRenderer) {
  for (const plain of [Texture.WHITE, Texture.EMPTY]) texture.bind(plain, limits.maxTextures - 1);
}

/**
 * Lets PixiJS put many texts on shared textures. By default each text has its own, and a graphics card can draw from
 * only a few at a time.
 */
export function shareTextTextures(renderer: WebGLRenderer) {
  const system = renderer.canvasText;
  const [writeAlone, returnAlone] = [system.getTexture.bind(system), system.returnTexture.bind(system)];
  const sheets: Sheet[] = [];
  const places = new WeakMap<Texture, Area>();

  function findPlace(width: number, height: number) {
    for (let i = 0; i < MAX_SHEETS; i++) {
      const sheet = (sheets[i] ??= new Sheet());
      const place = sheet.shelves.takeArea(width, height);
      if (place) return { sheet, place };
    }
    return null;
  }

  function write(text: string, style: TextStyle, resolution: number): Texture | null {
    if (!('texStorage2D' in renderer.gl)) return null;
    const { width, height } = CanvasTextMetrics.measureText(text || ' ', style);
    if (width * resolution > MAX_TEXT_WIDTH || height * resolution > MAX_TEXT_HEIGHT) return null;
    const { frame, canvasAndContext } = CanvasTextGenerator.getCanvasAndContext({ text, style, resolution });
    const canvas = canvasAndContext.canvas as HTMLCanvasElement;
    const { width: wide, height: high } = frame;
    // Leave at least one transparent pixel between two texts.
    const found =
      wide < canvas.width && high < canvas.height
        ? findPlace(
            Math.min(roundUp(wide + 1, AREA_STEP.width), canvas.width),
            Math.min(roundUp(high + 1, AREA_STEP.height), canvas.height),
          )
        : null;
    found?.sheet.uploadText(renderer, canvas, found.place);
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
    selectLastTextureUnit(renderer);
    return write(String(text), style as TextStyle, resolution) ?? writeAlone(options);
  }) as typeof system.getTexture;
  system.returnTexture = (texture) => {
    const place = places.get(texture);
    if (!place) return returnAlone(texture);
    (texture.source as Sheet).shelves.releaseArea(place);
    texture.destroy();
  };
}
