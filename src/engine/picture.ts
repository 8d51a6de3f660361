import { NineSliceSprite, Sprite, type Texture } from 'pixi.js';
import { Component } from './component';
import { getInnerSize, requestPicture, isPlaceholder, getPadding } from './pictures';

/** Sets the borders of a stretchable picture. Without this, a sprite would keep the borders of its first texture. */
function setBorders(sprite: NineSliceSprite, { defaultBorders }: Texture) {
  const { left, top, right, bottom } = defaultBorders!;
  sprite.leftWidth = left;
  sprite.topHeight = top;
  sprite.rightWidth = right;
  sprite.bottomHeight = bottom;
}

/**
 * Draws a picture on its node's rectangle. A painted shadow extends beyond the rectangle, and stretchable pictures keep
 * the size of their borders. A node without its own width or height takes the picture's size.
 */
export class Picture extends Component {
  static override readonly className: string = 'Picture';

  #name = '';
  #picture: Texture | null = null;
  #pictureWidth = 0;
  #pictureHeight = 0;

  override onAttach() {
    this.node.on('resized', this.#updateDrawable, this);
  }

  /** The picture's name in its atlas. An empty string draws nothing. */
  get frame() {
    return this.#name;
  }
  set frame(name) {
    if (name === this.#name) return;
    this.#name = name;
    this.show(name ? requestPicture(name, this) : null);
  }

  /** Looks the picture up again if it had not been loaded yet when its name was set. */
  refreshPicture() {
    if (isPlaceholder(this.#picture)) this.show(requestPicture(this.#name, this));
  }

  /** Shows a picture that has no name, such as a photo from the web. */
  show(picture: Texture | null) {
    const { node } = this;
    this.#picture = picture;
    if (!picture) {
      node.drawable = null;
      return;
    }
    const sprite = node.drawable as Sprite | NineSliceSprite | null;
    const isStretchable = !!picture.defaultBorders;
    const canReuseSprite = sprite !== null && sprite instanceof NineSliceSprite === isStretchable;
    if (canReuseSprite) {
      sprite.texture = picture;
      if (sprite instanceof NineSliceSprite) setBorders(sprite, picture);
    } else if (isStretchable) node.drawable = new NineSliceSprite({ texture: picture });
    else node.drawable = new Sprite(picture);

    const { width, height } = getInnerSize(picture);
    const followsWidth = node.width === this.#pictureWidth;
    const followsHeight = node.height === this.#pictureHeight;
    this.#pictureWidth = width;
    this.#pictureHeight = height;
    node.setSize(followsWidth ? width : node.width, followsHeight ? height : node.height);
    this.#updateDrawable();
  }

  #updateDrawable() {
    const { node } = this;
    const sprite = node.drawable as Sprite | NineSliceSprite | null;
    if (!sprite || !this.#picture) return;
    const { left, top, right, bottom } = getPadding(this.#picture);
    // Ignore the anchors that some textures have: only the node's anchor counts.
    sprite.anchor.set(0);
    if (sprite instanceof NineSliceSprite) {
      sprite.width = node.width + left + right;
      sprite.height = node.height + top + bottom;
      sprite.position.set(node.left - left, -node.bottom - node.height - top);
    } else {
      const scaleX = node.width / this.#pictureWidth;
      const scaleY = node.height / this.#pictureHeight;
      sprite.scale.set(scaleX, scaleY);
      sprite.position.set(node.left - left * scaleX, -node.bottom - node.height - top * scaleY);
    }
  }
}
