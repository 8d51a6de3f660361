import { make, Node, type NodeProps } from '#engine/node';
import { Picture } from '#engine/picture';
import type { ClickHandler } from '#engine/button';
import { checkMark } from '#framework/pieces/checkMark';
import { fitInto, picture } from '#framework/pieces/picture';
import { Portrait, portrait } from '#framework/pieces/portrait';
import { text } from '#framework/pieces/text';
import { ButtonAudio, ButtonCursor } from '#framework/widgets/buttons';
import { BattlePassLevelItem } from '#progression/pass/BattlePassLevelItem';
import { PassReward } from '#progression/pass/PassReward';

export const CARD = { width: 150, height: 152 };
/** Vertical distance from the number of the level to the centre of its rewards. */
export const ROW_Y = 102;
const PRESSED_COLOR = 0xdcdcdc;

function reward(usualFace: string, place: NodeProps, onClick: ClickHandler): PassReward {
  const face = make(Picture, { ...place, ...CARD });
  face.node.addComponent(ButtonAudio);
  face.node.addComponent(ButtonCursor);
  const made = face.node.addComponent(PassReward);
  made.background = face;
  made.defaultBackground = usualFace;
  made.onClick = onClick;
  made.glow = picture('effect/glow', { y: 8, width: 200, height: 190, color: 0xffe27a }).node;
  made.rewardPicture = picture('');
  fitInto(made.rewardPicture.node, { width: 120, height: 86 }, 1.4);
  made.portrait = portrait({ size: 100 }, Portrait);
  made.label = text('', 'name', { y: -52 });
  made.content = new Node({}, made.rewardPicture, made.portrait, made.label);
  made.takenMark = checkMark({ x: 50, y: 50, scale: 1.27 }).node;
  made.lock = picture('icon/locked', { x: 52, y: 50, width: 38, height: 38 }).node;
  made.node.add(made.glow, made.content, made.takenMark, made.lock);
  made.onStateChange = ({ isPressed }) => (made.content.color = isPressed ? PRESSED_COLOR : 0xffffff);
  return made;
}

/**
 * Creates a level of the season pass: its number, above it the reward for owners of the VIP ticket, and below it the
 * free reward.
 */
export function level(x: number, onTap: (item: BattlePassLevelItem, isVIP: boolean) => ClickHandler) {
  const made = new Node({ x }).addComponent(BattlePassLevelItem);
  made.vipReward = reward('kit/tile-violet', { y: ROW_Y }, onTap(made, true));
  made.freeReward = reward('kit/panel', { y: -ROW_Y }, onTap(made, false));
  made.plateLabel = text('', 'heading', { y: 1 });
  made.levelPlate = picture('kit/tag-violet', { width: 64, height: 32 }, made.plateLabel);
  made.node.add(made.vipReward, made.freeReward, made.levelPlate);
  return made;
}
