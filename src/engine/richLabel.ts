import { Component } from './component';
import { Label, type LabelStyle } from './label';
import type { Node } from './node';
import { make } from './node';
import { Picture } from './picture';

/** Splits text into colour tags, pictures, line breaks and single words. A colour applies until the next `</c>`. */
const PART_PATTERN = /<color=(#[0-9a-f]{6})>|<\/c>|<img src='?([\w/.-]+)'?\s*\/?>|\n|[^\s<]+ ?| |</gi;

function createInlinePicture(frame: string, height: number) {
  const picture = make(Picture);
  picture.frame = frame;
  const { node } = picture;
  node.setSize((node.width * height) / node.height, height);
  return node;
}

/** Text with coloured words and small pictures: `Tap <color=#00FF00>PASS</c> or <img src='card/Js'/>`. */
export class RichLabel extends Component {
  static override readonly className: string = 'RichLabel';

  style: LabelStyle = { font: 'sans-serif', size: 20 };
  /** Maximum width of a line, or 0 for unlimited. */
  wrapWidth = 0;
  /**
   * Creates the node for an `<img>` tag from the name in the tag. By default, this is a picture as high as the line.
   */
  createInlineNode: (name: string, height: number) => Node = createInlinePicture;
  #string = '';

  get string() {
    return this.#string;
  }
  set string(string) {
    this.#string = string;
    this.#createContent();
  }

  #createContent() {
    this.node.removeAllChildren();
    const lineHeight = this.style.lineHeight ?? this.style.size * 1.35;
    const lines: Node[][] = [[]];
    let lineWidth = 0;
    const breakLine = () => {
      lines.push([]);
      lineWidth = 0;
    };
    let color = this.style.color;
    for (const [part, newColor, image] of this.#string.matchAll(PART_PATTERN)) {
      if (newColor) color = newColor;
      else if (/^<\/c>$/i.test(part)) color = this.style.color;
      else if (part === '\n') breakLine();
      else {
        const node = image ? this.createInlineNode(image, lineHeight) : this.#createWord(part, color);
        const isTooLong = this.wrapWidth > 0 && lineWidth > 0 && lineWidth + node.width > this.wrapWidth;
        if (isTooLong) breakLine();
        lines.at(-1)!.push(node);
        lineWidth += node.width;
      }
    }
    this.#layOut(lines, lineHeight);
  }

  #createWord(text: string, color: string | undefined) {
    const label = make(Label);
    label.style = color ? { ...this.style, color } : this.style;
    label.string = text;
    return label.node;
  }

  #layOut(lines: Node[][], lineHeight: number) {
    const widths = lines.map((line) => line.reduce((sum, node) => sum + node.width, 0));
    this.node.setSize(Math.max(...widths), lines.length * lineHeight);
    const { align = 'center' } = this.style;
    lines.forEach((line, index) => {
      const freeWidth = this.node.width - widths[index]!;
      const shareOnTheLeft = { left: 0, center: 0.5, right: 1 }[align];
      let x = this.node.left + freeWidth * shareOnTheLeft;
      const y = this.node.bottom + this.node.height - (index + 0.5) * lineHeight;
      for (const node of line) {
        node.setPosition(x + node.width / 2, y);
        this.node.addChild(node);
        x += node.width;
      }
    });
  }
}
