import { sendRequest } from '#core/requests';
import { headIcon, type FacebookIcon } from '#core/avatars/FacebookIcon';
import { Command } from '#data/Command';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { button, type TextButton } from '#framework/pieces/buttons';
import { listRow } from '#framework/pieces/listRow';
import { money, type Money } from '#framework/pieces/money';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { BaseComponent } from '#framework/ui/RootComponent';
import type { TarvelUser } from '#model/TarvelUser';
import type { C2S_Gin_Match } from '#network/protocol/generated/requests';

/** A player in the list of possible opponents for a challenge. */
export interface ChallengeCandidate {
  readonly user: TarvelUser;
  /** Whether the player is online and has enough coins for the stake. */
  readonly canInvite: boolean;
  invited: boolean;
}

/** A row in the list of players to challenge, with a button that sends the challenge. */
export class RezUrideFriendItem extends BaseComponent {
  static override readonly className: string = 'RezUrideFriendItem';

  HeadIcon!: FacebookIcon;
  NameLabel!: Label;
  chipsLabel!: Money;
  inviteButton!: TextButton;
  stateLabel!: Label;
  onlineIcon!: Node;
  offlineIcon!: Node;
  /** Game options for the challenge. */
  matchPara: C2S_Gin_Match | null = null;
  /** Called when the challenge has been sent. */
  onInvited: ((candidate: ChallengeCandidate) => void) | null = null;
  #candidate!: ChallengeCandidate;

  show(candidate: ChallengeCandidate) {
    this.#candidate = candidate;
    const { user, canInvite, invited } = candidate;
    this.HeadIcon.initWithTarvelUser(user);
    this.NameLabel.string = user.strTRName;
    this.chipsLabel.amount = user.nChips;
    this.inviteButton.node.active = user.online && !invited;
    this.inviteButton.interactable = canInvite;
    this.stateLabel.node.active = !this.inviteButton.node.active;
    this.stateLabel.string = invited ? 'invited' : 'offline';
    this.onlineIcon.active = user.online;
    this.offlineIcon.active = !user.online;
  }

  onInviteBtnClk() {
    const candidate = this.#candidate;
    if (!this.matchPara || candidate.invited) return;
    if (!sendRequest('sendchallenge', { match: this.matchPara, userId: Number(candidate.user.strTRID) }))
      return;
    candidate.invited = true;
    this.show(candidate);
    this.onInvited?.(candidate);
    this.gameCore.uiMng.dispatch(Command.UI_CMD_CHALLENGE_FRIEND);
  }
}

export function friendItem(): RezUrideFriendItem {
  const iconProps = { x: 20, y: -20, width: 17, height: 17 };
  const avatar = headIcon({ size: 58 });
  const nameLabel = text('', 'name');
  const chipsLabel = money('coin');
  const stateLabel = text('', 'label', { textColor: 'second' });
  const onlineIcon = picture('kit/round-green', iconProps).node;
  const offlineIcon = picture('effect/disc', { ...iconProps, color: 0x7d73a6 }).node;
  const inviteButton = button('blue', 'CHALLENGE', { size: 'small', width: 130 }, () =>
    item.onInviteBtnClk(),
  );
  avatar.node.add(onlineIcon, offlineIcon);
  const row = listRow({
    start: avatar,
    lines: [nameLabel, chipsLabel],
    end: [stateLabel, inviteButton],
  });
  const item = row.node.addComponent(RezUrideFriendItem);
  item.HeadIcon = avatar;
  item.NameLabel = nameLabel;
  item.chipsLabel = chipsLabel;
  item.stateLabel = stateLabel;
  item.onlineIcon = onlineIcon;
  item.offlineIcon = offlineIcon;
  item.inviteButton = inviteButton;
  return item;
}
