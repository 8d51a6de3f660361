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
/** Vertical distance from a level's number to the centre of its rewards. */
export const ROW_Y = 102;
const PRESSED_COLOR = 0xdcdcdc;

function reward(defaultBackground: string, props: NodeProps, onClick: ClickHandler): PassReward {
  const background = make(Picture, { ...props, ...CARD });
  background.node.addComponent(ButtonAudio);
  background.node.addComponent(ButtonCursor);
  const passReward = background.node.addComponent(PassReward);
  passReward.background = background;
  passReward.defaultBackground = defaultBackground;
  passReward.onClick = onClick;
  passReward.glow = picture('effect/glow', { y: 8, width: 200, height: 190, color: 0xffe27a }).node;
  passReward.rewardPicture = picture('');
  fitInto(passReward.rewardPicture.node, { width: 120, height: 86 }, 1.4);
  passReward.portrait = portrait({ size: 100 }, Portrait);
  passReward.label = text('', 'name', { y: -52 });
  passReward.content = new Node({}, passReward.rewardPicture, passReward.portrait, passReward.label);
  passReward.claimedMark = checkMark({ x: 50, y: 50, scale: 1.27 }).node;
  passReward.lock = picture('icon/locked', { x: 52, y: 50, width: 38, height: 38 }).node;
  passReward.node.add(passReward.glow, passReward.content, passReward.claimedMark, passReward.lock);
  passReward.onStateChange = ({ isPressed }) =>
    (passReward.content.color = isPressed ? PRESSED_COLOR : 0xffffff);
  return passReward;
}

/** Creates one battle pass level: its number, with the reward for VIP ticket owners above and the free reward below. */
export function level(
  x: number,
  createTapHandler: (levelItem: BattlePassLevelItem, isVIP: boolean) => ClickHandler,
) {
  const levelItem = new Node({ x }).addComponent(BattlePassLevelItem);
  levelItem.vipReward = reward('kit/tile-violet', { y: ROW_Y }, createTapHandler(levelItem, true));
  levelItem.freeReward = reward('kit/panel', { y: -ROW_Y }, createTapHandler(levelItem, false));
  levelItem.plateLabel = text('', 'heading', { y: 1 });
  levelItem.levelPlate = picture('kit/tag-violet', { width: 64, height: 32 }, levelItem.plateLabel);
  levelItem.node.add(levelItem.vipReward, levelItem.freeReward, levelItem.levelPlate);
  return levelItem;
}
