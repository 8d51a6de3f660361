import { forever, runAction, scaleTo, sequence } from '#engine/actions';
import { Button } from '#engine/button';
import { make, Node, type NodeProps } from '#engine/node';
import { screen } from '#engine/screen';
import { RezUrideFlowerEventLobbyBtn } from '#events/festival/quests/RezUrideFlowerEventLobbyBtn';
import { XmasTaskFinishTip } from '#events/festival/quests/XmasTaskFinishTip';
import { countdown } from '#framework/pieces/countdown';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { ButtonAudio, ButtonCursor } from '#framework/widgets/buttons';

const PULSE = 1.5;

/** Says that a prize waits. */
export function claimTag(place: NodeProps): Node {
  const { node } = picture(
    'kit/tag-gold',
    { width: 62, height: 24, ...place },
    text('CLAIM', 'small', { ink: 'onGold' }),
  );
  runAction(node, forever(sequence(scaleTo(PULSE, 1.2), scaleTo(PULSE, 1))));
  return node;
}

/** What stands for the quests at the lobby's foot. */
export function questSign(place: NodeProps): RezUrideFlowerEventLobbyBtn {
  const made = make(RezUrideFlowerEventLobbyBtn, place);
  made.face = picture('icon/scroll', { width: 54, height: 54 });
  made.timeLabel = countdown('short', 'small', { ink: 'plain', isCounter: true });
  made.timeNode = picture('kit/counter', { y: -22, width: 70, height: 22 }, made.timeLabel).node;
  made.claimNode = claimTag({ y: -22, active: false });
  made.node.add(made.face, made.timeNode, made.claimNode);
  return made;
}

const NOTICE = { width: 250, height: 80 };
const LEFT = 14 - NOTICE.width / 2;

/**
 * Most of them come while both hands are shown, and stay while the winner is cheered: above the cards, and beside what
 * is written there.
 */
export function questNotice(): XmasTaskFinishTip {
  const made = make(XmasTaskFinishTip, { x: 350, y: screen.height / 2, zOrder: 1001 });
  made.shownY = -6 - NOTICE.height / 2;
  made.hiddenY = NOTICE.height;
  made.lblTaskDesc = text('', 'label', {
    ...{ x: LEFT, y: -13, wrap: NOTICE.width - 28 },
    ...{ align: 'left', ink: 'onWhite' },
  });
  made.countLabel = text('', 'label', { x: 86, y: 24, align: 'right', ink: 'onWhite' });
  made.strip = new Node({ y: made.hiddenY, ...NOTICE, active: false });
  const button = made.strip.addComponent(Button);
  made.strip.addComponent(ButtonAudio);
  made.strip.addComponent(ButtonCursor);
  button.onClick = () => made.onBtnCloseClk();
  made.strip.add(
    picture('kit/row-white', NOTICE),
    picture(
      'kit/tag-violet',
      { x: LEFT + 32, y: 24, width: 64, height: 22 },
      text('Quest', 'small', { ink: 'plain' }),
    ),
    made.lblTaskDesc,
    made.countLabel,
    picture('glyph/close', { x: 106, y: 24, width: 18, height: 18, color: 0x7a5ad0 }),
  );
  made.node.add(made.strip);
  return made;
}
