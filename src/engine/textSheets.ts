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

/** Width and height of a sheet in pixels, and the size limits for text on it. Larger text gets its own texture. */
const SHEET_SIZE = 1024;
const MAX_TEXT_WIDTH = SHEET_SIZE / 2;
const MAX_TEXT_HEIGHT = SHEET_SIZE / 8;
/** Maximum number of sheets, which take 4 MB each. Once all of them are full, new text gets its own texture. */
const MAX_SHEETS = 3;
/** Areas are rounded up to multiples of this width and height, in pixels, so that other text can reuse them later. */
const AREA_STEP = { width: 32, height: 8 };

const UPLOADER_ID = 'text';
const TRANSPARENT_ROW = new Uint8Array(4 * SHEET_SIZE);

interface Row {
  y: number;
  height: number;
  /** X position from which the row has never been used. */
  end: number;
  free: Area[];
}

interface Area {
  row: Row;
  x: number;
  width: number;
}

/** Divides a square texture into areas for many small pictures. All areas in a row have the same height. */
export class Shelves {
  #rows: Row[] = [];
  #usedAreas = 0;

  constructor(private readonly side: number) {}

  reserveArea(width: number, height: number): Area | null {
    const area = this.#reserveInExistingRow(width, height) ?? this.#reserveInNewRow(width, height);
    if (area) this.#usedAreas++;
    return area;
  }

  #reserveInExistingRow(width: number, height: number): Area | null {
    for (const row of this.#rows) {
      const area = row.height === height ? this.#reserveInRow(row, width) : null;
      if (area) return area;
    }
    return null;
  }

  #reserveInNewRow(width: number, height: number): Area | null {
    const lastRow = this.#rows.at(-1);
    const y = lastRow ? lastRow.y + lastRow.height : 0;
    if (y + height > this.side) return null;
    const row = { y, height, end: 0, free: [] };
    this.#rows.push(row);
    return this.#reserveInRow(row, width);
  }

  #reserveInRow(row: Row, width: number): Area | null {
    // Short text must not block a long area.
    const index = row.free.findIndex((area) => area.width >= width && area.width <= 2 * width);
    if (index >= 0) return row.free.splice(index, 1)[0]!;
    if (row.end + width > this.side) return null;
    const x = row.end;
    row.end += width;
    return { row, x, width };
  }

  /** Releases an area. Once no area is in use, the square can be divided differently. */
  releaseArea(area: Area) {
    area.row.free.push(area);
    this.#usedAreas--;
    if (this.#usedAreas === 0) this.#rows = [];
  }
}

/** A texture shared by the text of many labels, so that PixiJS can draw them together. */
export class Sheet extends TextureSource {
  readonly shelves = new Shelves(SHEET_SIZE);
  /** The text that is currently being uploaded to the graphics card. */
  #pendingText: { canvas: HTMLCanvasElement; area: Area } | null = null;

  constructor() {
    super({ width: SHEET_SIZE, height: SHEET_SIZE, alphaMode: 'premultiply-alpha-on-upload' });
    this.uploadMethodId = UPLOADER_ID;
  }

  uploadText(renderer: WebGLRenderer, canvas: HTMLCanvasElement, area: Area) {
    renderer.texture.initSource(this);
    this.#pendingText = { canvas, area };
    this.update();
    this.#pendingText = null;
  }

  upload(glTexture: GlTexture, gl: WebGL2RenderingContext) {
    if (glTexture.width !== SHEET_SIZE) {
      allocateTexture(gl, SHEET_SIZE, SHEET_SIZE);
      glTexture.width = SHEET_SIZE;
      glTexture.height = SHEET_SIZE;
    }
    if (!this.#pendingText) return;
    // Upload the whole area to remove any earlier text beside the new one. If the area is wider than the canvas, the
    // transparent pixels at the end of the canvas separate the two texts.
    const { canvas, area } = this.#pendingText;
    const { row, x } = area;
    const width = Math.min(area.width, canvas.width);
    gl.texSubImage2D(gl.TEXTURE_2D, 0, x, row.y, width, row.height, gl.RGBA, gl.UNSIGNED_BYTE, canvas);
    // The row of pixels above may still contain text from an earlier division of the sheet, so clear it.
    if (row.y)
      gl.texSubImage2D(gl.TEXTURE_2D, 0, x, row.y - 1, width, 1, gl.RGBA, gl.UNSIGNED_BYTE, TRANSPARENT_ROW);
  }
}

extensions.add({
  type: ExtensionType.TextureUploaderWebGL,
  name: UPLOADER_ID,
  ref: {
    id: UPLOADER_ID,
    upload: (sheet: Sheet, glTexture: GlTexture, gl: WebGL2RenderingContext) => sheet.upload(glTexture, gl),
  },
});

const roundUp = (length: number, step: number) => Math.ceil(length / step) * step;

/**
 * Selects the last texture unit, so that PixiJS uploads new textures there. On some drivers, text that is drawn from
 * the unit used for uploads stays invisible.
 */
function selectLastTextureUnit({ texture, limits }: WebGLRenderer) {
  const lastUnit = limits.maxTextures - 1;
  texture.bind(Texture.WHITE, lastUnit);
  texture.bind(Texture.EMPTY, lastUnit);
}

/**
 * Makes PixiJS put the text of many labels on shared textures. By default, each label has its own texture, and a
 * graphics card can draw from only a few textures at a time.
 */
export function shareTextTextures(renderer: WebGLRenderer) {
  const textSystem = renderer.canvasText;
  const getSeparateTexture = textSystem.getTexture.bind(textSystem);
  const returnSeparateTexture = textSystem.returnTexture.bind(textSystem);
  const sheets: Sheet[] = [];
  /** The area that each text takes up on its sheet. */
  const areas = new WeakMap<Texture, Area>();

  function reserveArea(width: number, height: number) {
    for (let i = 0; i < MAX_SHEETS; i++) {
      const sheet = (sheets[i] ??= new Sheet());
      const area = sheet.shelves.reserveArea(width, height);
      if (area) return { sheet, area };
    }
    return null;
  }

  /** Draws text on a shared sheet. Returns null if the text needs its own texture. */
  function drawOnSheet(text: string, style: TextStyle, resolution: number): Texture | null {
    if (!('texStorage2D' in renderer.gl)) return null;
    const { width, height } = CanvasTextMetrics.measureText(text || ' ', style);
    if (width * resolution > MAX_TEXT_WIDTH || height * resolution > MAX_TEXT_HEIGHT) return null;
    const { frame, canvasAndContext } = CanvasTextGenerator.getCanvasAndContext({ text, style, resolution });
    const canvas = canvasAndContext.canvas as HTMLCanvasElement;
    const { width: textWidth, height: textHeight } = frame;
    // Leave at least one transparent pixel between two texts.
    const hasMargin = textWidth < canvas.width && textHeight < canvas.height;
    const areaWidth = Math.min(roundUp(textWidth + 1, AREA_STEP.width), canvas.width);
    const areaHeight = Math.min(roundUp(textHeight + 1, AREA_STEP.height), canvas.height);
    const reservation = hasMargin ? reserveArea(areaWidth, areaHeight) : null;
    reservation?.sheet.uploadText(renderer, canvas, reservation.area);
    CanvasTextGenerator.returnCanvasAndContext(canvasAndContext);
    if (!reservation) return null;
    const { sheet, area } = reservation;
    const texture = new Texture({
      source: sheet,
      frame: new Rectangle(area.x, area.row.y, textWidth, textHeight),
      orig: new Rectangle(0, 0, textWidth / resolution, textHeight / resolution),
    });
    areas.set(texture, area);
    return texture;
  }

  textSystem.getTexture = ((options: CanvasTextOptions) => {
    const { text, style, resolution = 1 } = options;
    selectLastTextureUnit(renderer);
    return drawOnSheet(String(text), style as TextStyle, resolution) ?? getSeparateTexture(options);
  }) as typeof textSystem.getTexture;
  textSystem.returnTexture = (texture) => {
    const area = areas.get(texture);
    if (!area) return returnSeparateTexture(texture);
    (texture.source as Sheet).shelves.releaseArea(area);
    texture.destroy();
  };
}
