import { podium as steps } from '#art/lobby';
import { headIcon, type FacebookIcon } from '#core/avatars/FacebookIcon';
import { delay, runAction, scaleTo, stopActions } from '#engine/actions';
import { Component } from '#engine/component';
import { backOut } from '#engine/easing';
import type { Label } from '#engine/label';
import { Node, type NodeProps } from '#engine/node';
import { layoutColumn } from '#framework/pieces/layoutRow';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { GameUtils } from '#framework/util/GameUtils';
import type { S2C_Gin_Tour_UserInfo } from '#network/protocol/generated/messages';
import { toUser } from './toUser';

const SCALE = 1.17;
/** Height of the panel below the steps, which shows names and scores. */
const FOOTER_HEIGHT = 84;

interface Step {
  readonly avatarNode: Node;
  readonly portrait: FacebookIcon;
  readonly nameLabel: Label;
  readonly scoreLabel: Label;
}

/** A podium that shows the top three players of a tournament. */
export class Podium extends Component {
  static override readonly className: string = 'Podium';

  /** The three steps of the podium, starting with first place. */
  steps!: Step[];
  #shownIds: (string | undefined)[] = [];

  /**
   * Shows the top players. Players who are new to their place appear with an animation, the winner last. Until somebody
   * has a score, all three places show an empty avatar.
   */
  show(players: readonly S2C_Gin_Tour_UserInfo[]) {
    this.steps.forEach(({ avatarNode, portrait, nameLabel, scoreLabel }, index) => {
      const playerInfo = players[index];
      const user = playerInfo && toUser(playerInfo);
      const hasNoPlayers = !players.length;
      avatarNode.active = !!user || hasNoPlayers;
      portrait.initWithTarvelUser(user ?? null);
      nameLabel.string = user?.strTRName ?? '';
      scoreLabel.string = avatarNode.active ? GameUtils.formatNumberWithRules(playerInfo?.score ?? 0) : '';
      if (user && user.strTRID !== this.#shownIds[index]) {
        stopActions(avatarNode);
        avatarNode.scale = 0;
        runAction(avatarNode, delay(0.12 * (this.steps.length - index)), scaleTo(0.3, 1, 1, backOut));
      }
      this.#shownIds[index] = user?.strTRID;
    });
  }
}

export function podium(props: NodeProps): Podium {
  const width = steps.apart * SCALE;
  const node = new Node(
    props,
    picture('kit/panel', { y: -FOOTER_HEIGHT / 2 + 14, width: 3 * width + 36, height: FOOTER_HEIGHT }),
    picture('lobby/podium', { anchorY: 0, scale: SCALE }),
  );
  const view = node.addComponent(Podium);
  // From left to right, the steps are for second, first and third place.
  view.steps = [1, 0, 2].map((column, rank) => {
    const x = (column - 1) * width;
    const size = rank ? 88 : 104;
    const step = {
      portrait: headIcon({ size, y: size / 2 - 10 }),
      nameLabel: text('', 'name', { maxWidth: width - 12, lines: 2 }),
      scoreLabel: text('', 'amount', { isCounter: true }),
    };
    const crown = rank === 0 && picture('icon/crown', { y: size + 12, width: 58, height: 58 });
    const avatarNode = new Node({ x, y: steps.steps[column]! * SCALE, active: false }, step.portrait, crown);
    node.add(avatarNode, layoutColumn({ x, y: 14 - FOOTER_HEIGHT / 2 }, step.nameLabel, step.scoreLabel));
    return { ...step, avatarNode };
  });
  return view;
}
