import { Node } from '#engine/node';
import { iconButton } from '#framework/pieces/buttons';
import { edges } from '#framework/pieces/page';
import { picture } from '#framework/pieces/picture';
import { portrait } from '#framework/pieces/portrait';
import { text } from '#framework/pieces/text';
import type { RezUrideLobbyScene } from '#lobby/RezUrideLobbyScene';
import { creditBar } from './bars';

/** Who the player is, and what he has. */
export function lobbyHead(view: RezUrideLobbyScene): Node {
  const { left, right, row } = edges();
  return new Node(
    {},
    new Node(
      { x: left + 34, y: row },
      picture(
        'kit/panel',
        { x: 112, width: 200, height: 52 },
        (view.nameLabel = text('', 'name', { x: -52, align: 'left', room: 130 })),
      ),
      (view.portrait = portrait({ size: 68 })),
    ),
    (view.creditBar = creditBar({ x: right - 154, y: row })),
    iconButton('settings', 'quiet', { x: right - 23, y: row }, () => view.onSettingBtnClk()),
  );
}
