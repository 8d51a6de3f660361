import { make, Node, type NodeProps } from '#engine/node';
import type { EventGameBtn } from '#events/EventGameBtn';
import {
  RezUrideBalloonGameBtn,
  RezUrideDiggingEventGameBtn,
  RezUridePetGameBtn,
  RezUrideSnakeGameBtn,
} from '#events/EventGameBtn';
import { QuestGameBtn } from '#events/festival/quests/QuestGameBtn';
import { Button } from '#engine/button';
import { RezUrideNewYearEventGameBtn } from '#events/festival/ranks/RezUrideNewYearEventGameBtn';
import { badge } from '#framework/pieces/badge';
import { pictureButton } from '#framework/pieces/buttons';
import { countdown } from '#framework/pieces/countdown';
import { loadingBar, loadingText } from '#framework/pieces/loadingBar';
import { picture } from '#framework/pieces/picture';
import { textOf } from '#framework/pieces/text';
import { tip, type Tip } from '#framework/pieces/tip';
import { ScrollUpLabel } from '#framework/widgets/labels';
import { claimTag } from '../quests';

const SIZE = 52;
const STEP = 62;
/** On the other side of the rival: there is room while the card tracker is open. */
const ASIDE = -304;
/** In a row: beside them players talk. */
const ROW = 3;

function eventButton<B extends EventGameBtn>(Class: new () => B, name: string, hint: Tip): B {
  const made = make(Class, { width: SIZE, height: SIZE });
  const face = pictureButton('', { width: SIZE, height: SIZE }, (touch) => made.onBtnEventClk(touch));
  made.face = face;
  made.icon = `event/${name}`;
  made.mainBtn = face.node.getComponent(Button)!;
  made.scoreLabel = textOf(ScrollUpLabel, '', 'label', { y: 0.5, ink: 'plain' });
  made.canClaimIcon = badge('!', { x: SIZE / 2 - 4, y: SIZE / 2 - 4, scale: 0.8 }).node;
  made.tip = hint;
  made.countPill = picture('kit/pill', { y: 4 - SIZE / 2, width: 44, height: 20 }, made.scoreLabel).node;
  made.node.add(face, made.countPill, made.canClaimIcon);
  return made;
}

/** With the meter that games fill. */
export function balloonButton(hint: Tip): RezUrideBalloonGameBtn {
  const made = eventButton(RezUrideBalloonGameBtn, 'balloon', hint);
  made.meter = loadingBar({ width: 100, y: -SIZE / 2 - 14, scale: 0.5 });
  made.node.add(made.meter);
  return made;
}

/** The events that are open now, from the right edge inwards. They make room for the card tracker. */
export function eventBar({ x = 0, ...place }: NodeProps, tracker: Node): Node {
  const hint = tip();
  const ranks = eventButton(RezUrideNewYearEventGameBtn, 'new-year', hint);
  ranks.timeLabel = countdown('tableSign', 'small', { y: 0.5, ink: 'plain', room: 54 });
  ranks.timePill = picture('kit/pill', { y: 4 - SIZE / 2, width: 64, height: 20 }, ranks.timeLabel).node;
  ranks.node.add(ranks.timePill);
  const quest = eventButton(QuestGameBtn, 'christmas', hint);
  quest.meter = loadingBar({ width: 100, y: -SIZE / 2, scale: 0.56 });
  quest.meter.node.add((quest.meterLabel = loadingText({ scale: 1.4 })));
  quest.canClaimIcon.destroy();
  quest.canClaimIcon = claimTag({ y: -SIZE / 2 });
  quest.node.add(quest.meter, quest.canClaimIcon);
  const buttons = [
    ranks,
    eventButton(RezUrideDiggingEventGameBtn, 'digging', hint),
    eventButton(RezUrideSnakeGameBtn, 'snake', hint),
    balloonButton(hint),
    eventButton(RezUridePetGameBtn, 'pet', hint),
    quest,
  ];
  const arrange = () =>
    buttons
      .filter(({ node }) => node.active)
      .forEach(({ node }, index) =>
        node.setPosition(-STEP * (index % ROW), -STEP * 1.2 * Math.floor(index / ROW)),
      );
  for (const made of buttons) made.onShown = arrange;
  arrange();
  const bar = new Node({ x, ...place }, ...buttons, hint);
  tracker.on('toggled', () => (bar.x = tracker.active ? ASIDE : x));
  return bar;
}
