import { Node, type Child } from '#engine/node';
import {
  button,
  iconButton,
  tileButton,
  type ButtonColor,
  type SquareColor,
} from '#framework/pieces/buttons';
import { text, type Look } from '#framework/pieces/text';
import { popupWindow } from '#framework/pieces/windows';

const COLORS: ButtonColor[] = ['gold', 'green', 'blue', 'violet', 'red'];
const SQUARES: SquareColor[] = ['quiet', 'red', 'green', 'blue', 'gold'];
const LOOKS: Look[] = ['title', 'heading', 'hint', 'bigNumber', 'body', 'foreign', 'name', 'amount', 'label'];

/** Each piece once with all its looks: what a layout can be built from. */
export const pieces: Record<string, () => Node> = {
  Buttons: () =>
    new Node(
      {},
      ...COLORS.flatMap((color, column): Child[] => {
        const x = (column - 2) * 190;
        const off = button(color, 'Off', { x, y: -90 });
        off.interactable = false;
        return [
          button(color, 'Large', { x, y: 200, size: 'large' }),
          button(color, 'Medium', { x, y: 100 }),
          button(color, 'Small', { x, y: 10, size: 'small' }),
          off,
        ];
      }),
      ...SQUARES.map((color, column) => iconButton('close', color, { x: (column - 2) * 190, y: -200 })),
    ),

  Tiles: () =>
    new Node(
      {},
      ...COLORS.map((color, index) =>
        tileButton(color, 'face/fox', 'NAME', 'A line that says more', {
          x: ((index % 2) - 0.5) * 330,
          y: 130 - Math.floor(index / 2) * 120,
        }),
      ),
    ),

  Texts: () => new Node({}, ...LOOKS.map((look, row) => text(`${look} 1,234`, look, { y: 240 - row * 60 }))),

  Window: () =>
    popupWindow({
      width: 620,
      height: 400,
      title: text('Title', 'title'),
      content: [text('Whatever the window is about')],
      buttons: [button('red', 'Leave'), button('green', 'Go on')],
      onClose() {},
    }),
};
