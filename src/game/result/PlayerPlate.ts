import { fonts, text as ink } from '#art/theme';
import { headIcon, type FacebookIcon } from '#core/faces/FacebookIcon';
import { Component } from '#engine/component';
import { make, type NodeProps } from '#engine/node';
import { RichLabel } from '#engine/richLabel';
import { picture } from '#framework/pieces/picture';
import { readable, text } from '#framework/pieces/text';
import { ClampLabel } from '#framework/widgets/labels';
import type { ResultPlayer } from './ResultPlayers';

/** A portrait with name and score below it. */
export class PlayerPlate extends Component {
  static override readonly className: string = 'PlayerPlate';

  portrait!: FacebookIcon;
  nameLabel!: ClampLabel;
  scoreLabel!: RichLabel;

  show({ name, user, score }: ResultPlayer) {
    this.portrait.initWithTarvelUser(user);
    this.nameLabel.string = name;
    this.scoreLabel.string = `Score <color=${ink.amount}>${score}</c>`;
  }
}

export function playerPlate(disc: 'blue' | 'pink', props: NodeProps): PlayerPlate {
  const plate = make(PlayerPlate, props);
  const label = text('', 'label', { y: 10 });
  plate.nameLabel = Object.assign(label.node.addComponent(ClampLabel), { label, maxWidth: 112 });
  plate.scoreLabel = make(RichLabel, { y: -9 });
  plate.scoreLabel.style = {
    font: fonts.text,
    weight: '900',
    size: readable(15),
    color: ink.second,
    lineHeight: 20,
  };
  plate.node.add(
    (plate.portrait = headIcon({ disc })),
    picture('kit/panel', { y: -81, width: 124, height: 46 }, label, plate.scoreLabel),
  );
  return plate;
}
