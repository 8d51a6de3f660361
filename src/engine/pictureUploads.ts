import { extensions, ExtensionType, type GlTexture, TextureSource, type WebGLRenderer } from 'pixi.js';
import { decodePicture, allocateTexture, uploadRows, shouldUploadWhole } from './startup';
import { report } from './report';

/** Rows of a picture that are uploaded in one step. The time limit is checked between two steps. */
const ROWS_PER_UPLOAD = shouldUploadWhole ? Infinity : 64;
/** Maximum milliseconds in a row for uploading pictures that are not visible yet. */
const MAX_UPLOAD_TIME = 6;
const UPLOADER_ID = 'pixels';

/**
 * The decoded pixels of a picture file. They take about sixty times as much memory as the file, so they are kept only
 * on the graphics card, and only while they are needed. The file stays in memory, so they can be restored without a
 * connection.
 */
export class Pixels extends TextureSource {
  /** Called before another picture is decoded, so that unused ones can be released. */
  static freeMemory = () => {};

  /** Number of consecutive checks in which no screen needed this picture. */
  idleLooks = 0;
  /** When the picture was last requested, in milliseconds as from `performance.now()`. */
  requestedAt = 0;
  #isUploaded = false;
  #loading: Promise<void> | null = null;
  /** The decoded pixels until all of them are on the graphics card, and the number of rows that are already there. */
  #bitmap: ImageBitmap | null = null;
  #uploadedRows = 0;
  /** The texture of a picture that was uploaded before there was a renderer, until the renderer uses it. */
  #preloadedTexture: WebGLTexture | null;

  /** If there is a `preloadedTexture`, it already contains the pixels. */
  constructor(
    private readonly file: Blob,
    { width, height }: { width: number; height: number },
    resolution: number,
    texture: WebGLTexture | null = null,
  ) {
    super({
      width: width / resolution,
      height: height / resolution,
      resolution,
      alphaMode: 'premultiplied-alpha',
    });
    this.uploadMethodId = UPLOADER_ID;
    this.#preloadedTexture = texture;
    this.#isUploaded = !!texture;
  }

  /** Decodes a picture file. Resolves when the picture can be drawn. */
  static async decode(file: Blob, resolution: number) {
    Pixels.freeMemory();
    const bitmap = await decodePicture(file);
    const pixels = new Pixels(file, bitmap, resolution);
    pixels.#bitmap = bitmap;
    await pixels.load();
    return pixels;
  }

  get bytes() {
    return 4 * this.pixelWidth * this.pixelHeight;
  }

  get isReleased() {
    return !this.#isUploaded && !this.#bitmap;
  }

  /** Whether some of the pixels still have to be uploaded. */
  get isIncomplete() {
    return !!this.#bitmap;
  }

  get isLoading() {
    return !!this.#loading;
  }

  /** Restores the pixels if they were released. Resolves when the picture can be drawn. */
  load(): Promise<void> {
    this.requestedAt = performance.now();
    return (this.#loading ??= this.#load().finally(() => (this.#loading = null)));
  }

  async #load() {
    if (this.#isUploaded) return;
    if (!this.#bitmap) {
      Pixels.freeMemory();
      this.#bitmap = await decodePicture(this.file);
    }
    await uploads.add(this);
  }

  release() {
    if (this.#loading) return;
    this.unload();
    this.#isUploaded = false;
    this.#closeBitmap();
  }

  #closeBitmap() {
    this.#bitmap?.close();
    this.#bitmap = null;
  }

  /**
   * Uploads all missing pixels, or only the next rows if `isPart` is set. Called by PixiJS. Old graphics cards do not
   * support `texStorage2D`.
   */
  upload(card: GlTexture, gl: WebGL2RenderingContext | WebGLRenderingContext, isPart: boolean) {
    const { pixelWidth: width, pixelHeight: height } = this;
    const { target, internalFormat, format, type } = card;
    if (this.#preloadedTexture) {
      gl.deleteTexture(card.texture);
      gl.bindTexture(target, this.#preloadedTexture);
      Object.assign(card, { width, height, texture: this.#preloadedTexture });
      this.#preloadedTexture = null;
      return;
    }
    const isNew = card.width !== width;
    if (isNew) {
      if ('texStorage2D' in gl) allocateTexture(gl, width, height);
      else gl.texImage2D(target, 0, internalFormat, width, height, 0, format, type, null);
      Object.assign(card, { width, height });
      this.#uploadedRows = 0;
    }
    if (this.#bitmap) {
      // The picture is already in use, but still transparent, so upload all of it at once.
      const isShown = !isNew && this.#uploadedRows === 0;
      this.#uploadBitmap(this.#bitmap, card, gl, isPart && !isShown ? ROWS_PER_UPLOAD : height);
    } else if (isNew) {
      // The pixels were released, or the graphics card has lost its memory.
      this.#isUploaded = false;
      this.load().catch((error: unknown) => report.problem('A picture does not come back', error));
    }
  }

  #uploadBitmap(
    bitmap: ImageBitmap,
    { target, internalFormat, format, type }: GlTexture,
    gl: WebGL2RenderingContext | WebGLRenderingContext,
    rows: number,
  ) {
    if ('texStorage2D' in gl) {
      const end = Math.min(this.#uploadedRows + rows, this.pixelHeight);
      uploadRows(gl, bitmap, this.#uploadedRows, end);
      this.#uploadedRows = end;
      if (end < this.pixelHeight) return;
    } else {
      // Without `texStorage2D`, a picture can only be uploaded as a whole.
      gl.texImage2D(target, 0, internalFormat, format, type, bitmap);
    }
    this.#isUploaded = true;
    this.#closeBitmap();
  }
}

/**
 * Uploads pictures to the graphics card in small parts before they are shown. Uploading everything at once would delay
 * a frame.
 */
class Uploads {
  readonly #waiting = new Map<Pixels, () => void>();
  /** Whether the player can see the game. Otherwise pictures can be uploaded when they are first drawn. */
  isVisible = false;
  renderer: WebGLRenderer | null = null;
  #isPart = false;
  #isScheduled = false;

  add(pixels: Pixels): Promise<void> {
    if (this.isVisible)
      return new Promise((done) => {
        this.#waiting.set(pixels, done);
        this.#scheduleNext();
      });
    // The picture may be in use already, and then needs its new pixels.
    pixels.update();
    return Promise.resolve();
  }

  /** Continues the uploads in a separate task, so that frames can be drawn in between. */
  #scheduleNext() {
    if (this.#isScheduled || !this.#waiting.size) return;
    this.#isScheduled = true;
    setTimeout(() => {
      this.#isScheduled = false;
      this.uploadNext();
    });
  }

  /** Uploads the next pictures for a few milliseconds, or all of them if the player can't see the game. */
  uploadNext() {
    if (!this.renderer) return;
    const { texture } = this.renderer;
    const end = this.isVisible ? performance.now() + MAX_UPLOAD_TIME : Infinity;
    this.#isPart = this.isVisible;
    for (const [pixels, done] of this.#waiting) {
      texture.initSource(pixels);
      do pixels.update();
      while (pixels.isIncomplete && performance.now() < end);
      if (pixels.isIncomplete) break;
      this.#waiting.delete(pixels);
      done();
      if (performance.now() >= end) break;
    }
    this.#isPart = false;
    this.#scheduleNext();
  }

  readonly upload = (pixels: Pixels, card: GlTexture, gl: WebGL2RenderingContext) =>
    pixels.upload(card, gl, this.#isPart);
}

export const uploads = new Uploads();

extensions.add({
  type: ExtensionType.TextureUploaderWebGL,
  name: UPLOADER_ID,
  ref: { id: UPLOADER_ID, upload: uploads.upload },
});
