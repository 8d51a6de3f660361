import type { NodeProps } from '#engine/node';
import { button, pictureButton } from '#framework/pieces/buttons';
import { text } from '#framework/pieces/text';
import { LobbyInviteCodeButton, SpadesButton } from '#older/lobby/buttons';
import { type XmasEnter, XmasLobbyEnter, XmasRoomEnter } from '#older/quests/enter';
import { claimTag } from '../Scenes/quests';

export const pictures = ['kit', 'table', 'events'];

export function spadesButton(props?: NodeProps): SpadesButton {
  const made = button('violet', 'Spades', { icon: 'suit/spades', ...props }, () => view.onBtnSpadesClk());
  const view = made.node.addComponent(SpadesButton);
  return view;
}

export function inviteCodeButton(props?: NodeProps): LobbyInviteCodeButton {
  const { node } = pictureButton('kit/panel', { width: 190, height: 64, ...props }, () =>
    view.openInviteCode(),
  );
  const view = node.addComponent(LobbyInviteCodeButton);
  node.add(text('Invite code', 'label', { y: 14 }), (view.codeLabel = text('', 'amount', { y: -12 })));
  return view;
}

function xmasEnter<E extends XmasEnter>(Enter: new () => E, props?: NodeProps): E {
  const { node } = pictureButton('event/christmas', { width: 72, height: 72, ...props }, () => view.onClk());
  const view = node.addComponent(Enter);
  node.add((view.imgReward = claimTag({ y: -34 })));
  return view;
}

export const xmasLobbyEnter = (props?: NodeProps) => xmasEnter(XmasLobbyEnter, props);
export const xmasRoomEnter = (props?: NodeProps) => xmasEnter(XmasRoomEnter, props);
