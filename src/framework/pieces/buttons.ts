import { buttonSizes, fonts, labelOutline, raised } from '#art/theme';
import { Button, type ClickHandler } from '#engine/button';
import { Label, type LabelStyle } from '#engine/label';
import { make, Node, type NodeProps } from '#engine/node';
import { Picture } from '#engine/picture';
import { ButtonAudio, ButtonCursor } from '../widgets/buttons';
import { picture } from './picture';
import { text } from './text';

/** Green goes on, gold is the one big moment, violet is neutral, blue is social, red leaves or deletes. */
export type ButtonColor = 'gold' | 'green' | 'blue' | 'violet' | 'red';

export interface ButtonProps extends NodeProps {
  size?: keyof typeof buttonSizes;
  data?: string;
  /** On the green table other colours tell that a button is off. */
  isOnFelt?: boolean;
}

const PRESS_DEPTH = 4;

/** A button with a word or two on it. */
export class TextButton extends Button {
  static override readonly className: string = 'TextButton';
  label!: Label;
  /** What lies on the face and is pressed down with it. */
  content!: Node;
  /** Large ones have a picture. */
  icon: Node | null = null;
}

/** A face that clicks when it is pressed and shows a mouse that it can be; `Class` says what a press does. */
function pressable<B extends Button>(Class: new () => B, props?: NodeProps) {
  const face = make(Picture, props);
  face.node.addComponent(ButtonAudio);
  face.node.addComponent(ButtonCursor);
  return { face, made: face.node.addComponent(Class) };
}

/** As wide as its text needs, unless a width is given. */
export function button(color: ButtonColor, string: string, props: ButtonProps = {}, onClick?: ClickHandler) {
  const { size = 'medium', data = '', isOnFelt = false, ...place } = props;
  const off = isOnFelt ? 'disabled-on-felt' : 'disabled';
  const { face, made } = pressable(TextButton, place);
  made.label = make(Label);
  made.content = made.node.addChild(new Node({}, made.label));
  made.data = data;
  made.onClick = onClick ?? null;

  made.onState = ({ interactable, isPressed }) => {
    const look = interactable ? color : off;
    face.frame = `kit/button-${look}-${size}${isPressed && interactable ? '-pressed' : ''}`;
    made.label.style = labelStyle(look, size);
    made.content.y = isPressed ? -PRESS_DEPTH : 0;
  };
  made.onState(made);
  made.label.string = string;
  if (!place.width) made.node.width = Math.max(110, made.label.node.width + 48);
  return made;
}

function labelStyle(look: keyof typeof raised, size: keyof typeof buttonSizes): LabelStyle {
  const { edge } = raised[look];
  return {
    font: fonts.display,
    weight: '600',
    size: buttonSizes[size].label,
    color: look === 'disabled' || look === 'disabled-on-felt' ? raised[look].label : '#fff',
    outline: { color: edge, width: labelOutline },
    shadow: { color: edge, distance: 2 },
  };
}

export type SquareColor = 'quiet' | 'red' | 'green' | 'blue' | 'gold';

/** A small square button with a white sign on it. */
export function iconButton(
  glyph: string,
  color: SquareColor = 'quiet',
  props?: NodeProps,
  onClick?: ClickHandler,
) {
  const { face, made } = pressable(Button, props);
  const sign = picture(`glyph/${glyph}`, { width: 28, height: 28 });
  made.node.add(sign);
  made.onState = ({ isPressed }) => {
    face.frame = `kit/square-${color}${isPressed ? '-pressed' : ''}`;
    sign.node.y = isPressed ? -PRESS_DEPTH : 0;
  };
  made.onState(made);
  made.onClick = onClick ?? null;
  return made;
}

export const closeButton = (props?: NodeProps, onClick?: ClickHandler) =>
  iconButton('close', 'red', props, onClick);

/** A large button with a picture, a name and a line that says more. */
export function tileButton(
  color: ButtonColor,
  icon: string,
  name: string,
  line: string,
  props?: ButtonProps,
  onClick?: ClickHandler,
) {
  const made = button(color, name, { size: 'huge', width: 296, ...props }, onClick);
  Object.assign(made.label.node, { anchorX: 0, x: -58, y: 12 });
  // White signs stand in a well, toys by themselves.
  const isSign = icon.startsWith('glyph/');
  const size = isSign ? 44 : 58;
  made.icon = picture(icon, { x: -104, width: size, height: size }).node;
  made.content.add(
    isSign && picture('kit/button-well', { x: -104 }),
    made.icon,
    text(line, 'second', { x: -58, y: -16, align: 'left', ink: 'plain' }),
  );
  return made;
}
