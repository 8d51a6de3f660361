import { fonts, textColors } from '#art/theme';
import { Label, type LabelStyle } from '#engine/label';
import { make, type NodeProps } from '#engine/node';
import { screen } from '#engine/screen';

const displayFont = { font: fonts.display, weight: '600' } as const;
const textFont = { font: fonts.text, weight: '800' } as const;
const heavyTextFont = { font: fonts.text, weight: '900' } as const;

const title = {
  ...displayFont,
  size: 30,
  outline: { color: '#34187E', width: 5 },
  shadow: { color: '#34187E', distance: 3 },
} as const;

const TEXT_STYLES = {
  title: { ...title, usesTitleCase: true },
  /** For player names, which keep their capitalisation. Otherwise the same as `title`. */
  bigName: title,
  heading: { ...displayFont, size: 22 },
  /** For hints, such as what the player can do next or why a list is empty. */
  hint: { ...displayFont, size: 22 },
  /** The most important number in a view. */
  bigNumber: { ...displayFont, size: 46, color: textColors.amount },
  message: { ...textFont, size: 21, lineHeight: 29, color: textColors.body },
  body: { ...textFont, size: 19, lineHeight: 27, color: textColors.body },
  /** For text from the server, which may contain characters that the game's font lacks. */
  foreign: { font: 'sans-serif', weight: '700', size: 18, lineHeight: 27, color: textColors.body },
  name: { ...heavyTextFont, size: 18 },
  amount: { ...heavyTextFont, size: 18, color: textColors.amount },
  label: { ...textFont, size: 16 },
  /** For text on a progress bar. */
  onBar: { ...textFont, size: 16, outline: { color: '#170A3C', width: 3 } },
  /** Second line, below a name or label. */
  second: { ...textFont, size: 14, color: textColors.second },
  small: { ...textFont, size: 13, color: textColors.second },
} satisfies Record<string, LabelStyle>;

export type TextLook = keyof typeof TEXT_STYLES;

export interface TextProps extends NodeProps, Pick<LabelStyle, 'usesTitleCase' | 'isCounter'> {
  /** Name of a text colour. */
  textColor?: keyof typeof textColors;
  /** Width at which lines break. */
  wrapWidth?: number;
  /** Maximum width. Longer text is made smaller and narrower, and may break into up to `lines` lines. */
  maxWidth?: number;
  lines?: number;
  align?: 'left' | 'center' | 'right';
}

export const text = (labelText: string, look?: TextLook, props?: TextProps): Label =>
  createLabel(Label, labelText, look, props);

/**
 * Creates a label of the given class, such as one with rolling numbers. Pass custom styles as `extraStyle`: changing
 * the style later would measure the text twice, which is slow.
 */
export function createLabel<L extends Label>(
  LabelClass: new () => L,
  labelText: string,
  look: TextLook = 'body',
  props: TextProps = {},
  extraStyle?: Partial<LabelStyle>,
): L {
  const {
    textColor: color,
    wrapWidth,
    maxWidth = 0,
    lines = 1,
    align,
    isCounter,
    usesTitleCase,
    ...nodeProps
  } = props;
  const style: LabelStyle = { ...TEXT_STYLES[look] };
  style.size = getMagnifiedFontSize(style.size);
  if (color) style.color = textColors[color];
  if (wrapWidth) style.wrapWidth = wrapWidth;
  if (align) style.align = align;
  if (isCounter) style.isCounter = true;
  if (usesTitleCase) style.usesTitleCase = true;
  // `x` is the left edge of left-aligned text, the right edge of right-aligned text, and the centre of all other text.
  const anchorX = align === 'left' ? 0 : align === 'right' ? 1 : 0.5;
  const label = make(LabelClass, { anchorX, ...nodeProps });
  label.maxLines = lines;
  label.maxWidth = maxWidth;
  label.setText(labelText, { ...style, ...extraStyle });
  return label;
}

/** Returns the given font size, or the smallest legible size on this screen if that is larger. */
export const getLegibleFontSize = (fontSize: number) => Math.max(fontSize, screen.minFontSize);

/** Enlarges small text on phones, but no further than the size of body text. Larger text keeps its size. */
const getMagnifiedFontSize = (fontSize: number) =>
  Math.max(fontSize, Math.min(fontSize * screen.magnification, getLegibleFontSize(TEXT_STYLES.body.size)));

/**
 * Creates text that is placed directly in a scene. Unlike other text, it grows on phones only as much as needed to stay
 * legible.
 */
export const sceneText = (labelText: string, look: TextLook, props?: TextProps): Label =>
  createLabel(Label, labelText, look, props, getSceneTextStyle(look));

/** Returns the font size of text in a scene, as a style for `createLabel`. */
export const getSceneTextStyle = (look: TextLook) => ({ size: getLegibleFontSize(TEXT_STYLES[look].size) });

/**
 * Returns the scale for pieces with small text, such as a switch, that are placed directly in a scene. It makes their
 * text as large as the other small text there.
 */
export const getSceneTextScale = () =>
  getSceneTextStyle('small').size / getMagnifiedFontSize(TEXT_STYLES.small.size);

/** Squeezes text horizontally until it fits, whereas `maxWidth` reduces the font size first. */
export function narrowToFit(label: Label, maxWidth: number): Label {
  const updateScale = () => {
    label.node.scaleX = Math.min(1, maxWidth / label.node.width);
  };
  label.node.on('resized', updateScale);
  updateScale();
  return label;
}

/** Headline font sizes, from names on small cards to the main prize on the screen. */
export type HeadlineSize = 22 | 30 | 36 | 46 | 64;

const getOutlineStyle = (color: string, size: number) => ({
  outline: { color, width: Math.max(3, size / 7) },
  shadow: { color, distance: size / 12 },
});

/** Creates white text for coloured backgrounds. `outlineColor` is the colour of its outline and shadow. */
export const headline = (
  labelText: string,
  size: HeadlineSize,
  outlineColor: string,
  props?: TextProps,
): Label =>
  createLabel(
    Label,
    labelText,
    'heading',
    { usesTitleCase: true, ...props },
    { size, ...getOutlineStyle(outlineColor, size) },
  );

/** Changes the colour of a headline's outline and shadow, for example when its background changes. */
export function setOutlineColor(label: Label, outlineColor: string) {
  label.style = { ...label.style, ...getOutlineStyle(outlineColor, label.style.size) };
}
