import { Button } from '#engine/button';
import { make, type Child, type Node } from '#engine/node';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { ButtonAudio, ButtonCursor } from '#framework/widgets/buttons';
import type { RezUrideLobbyScene } from '#lobby/RezUrideLobbyScene';
import { footEntries, type FootEntry } from '#lobby/scene/footEntries';

/** What shows of the bar; the rest of its panel lies below the screen's edge. */
export const FOOT = 112;
const PANEL = 140;
const WIDEST = 140;

export const footPictures = footEntries.some(({ icon }) => icon.startsWith('icon/')) ? ['icons'] : [];

function entryButton(view: RezUrideLobbyScene, { name, icon, open }: FootEntry, x: number, width: number) {
  const sign = picture(icon, { y: 16, width: 54, height: 54 });
  const made = make(
    Button,
    { x, y: 14, width, height: FOOT },
    sign,
    text(name, 'name', { y: -26, room: width - 12 }),
  );
  made.node.addComponent(ButtonAudio);
  made.node.addComponent(ButtonCursor);
  made.onClick = () => open(view);
  made.onState = ({ isPressed }) => (made.node.scale = isPressed ? 0.94 : 1);
  return made.node;
}

/** The entries that are no way to play against others, side by side at the lower edge. */
export function lobbyFoot(view: RezUrideLobbyScene, room: number, entries = footEntries): Node {
  const step = Math.min(WIDEST, room / entries.length);
  return picture(
    'kit/panel',
    { width: step * entries.length, height: PANEL },
    ...entries.flatMap((entry, index): Child[] => {
      const x = (index - (entries.length - 1) / 2) * step;
      const line = { x: x - step / 2, y: 16, width: 2, height: 60, color: 0xaa8cff, opacity: 50 };
      return [index > 0 && picture('white', line), entryButton(view, entry, x, step)];
    }),
  ).node;
}
