import { NetworkState } from '#core/connection/NetworkState';
import { NOTCH_HEIGHT } from '#data/VornixConfig';
import { Button } from '#engine/button';
import { make, type NodeProps } from '#engine/node';
import { prefab } from '#engine/prefab';
import { screen } from '#engine/screen';
import { balance } from '#framework/pieces/balance';
import { iconButton } from '#framework/pieces/buttons';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { ButtonAudio, ButtonCursor } from '#framework/widgets/buttons';
import { RezUrideScene } from '#game/scene/RezUrideScene';
import { RezUrideSceneAudio } from '#game/scene/RezUrideSceneAudio';
import { TableGifts } from '#game/table/gifts/TableGifts';
import { GameBonusBtn } from '#game/table/widgets/GameBonusBtn';
import { ownTable } from '#game/table/emptyTable';
import { RezUrideTableController } from '#game/table/RezUrideTableController';
import { DealerHintBar, TableHintBar } from '#game/table/widgets/TableHintBar';
import { GiftPrefabCache } from '#model/GiftPrefabCache';
import { smallPig } from '../Prefabs/Popup/pennybank/pig';
import { questNotice } from './quests';
import { tableChat } from './RezUride/chat';
import { tableCollection } from './RezUride/collection';
import { eventBar } from './RezUride/events';
import { hintBar } from './RezUride/hintBar';
import { tableInfo } from './RezUride/info';
import { piles, turnRing } from './RezUride/piles';
import { lastSeconds, ownSeat, rivalSeat } from './RezUride/seats';
import { trackerAccess } from './RezUride/tracker';

export const pictures = [
  'kit',
  'table',
  'cards',
  'avatars',
  'Backgrounds/table@2x',
  'Backgrounds/room@0.125x',
];

export const skeletons = ['piggy-small'];

function table(): RezUrideTableController {
  const view = make(RezUrideTableController);
  view.countdownTimeBars = [turnRing('left'), turnRing('right')];
  view.arrSeat = [rivalSeat('above'), rivalSeat('below')];
  const gifts = make(TableGifts);
  gifts.table = view;
  view.node.add(
    (view.info = tableInfo({ y: 40 })),
    ...view.countdownTimeBars,
    ...view.arrSeat,
    (view.piles = piles(
      (fromStock) => view.centerSeat.onBtnDrawClicked(fromStock),
      (fromStock) => view.centerSeat.onDrawRefused(fromStock),
    )),
    (view.centerSeat = ownSeat()),
    (view.collection = tableCollection()),
    (view.lastSeconds = lastSeconds(view.centerSeat)),
    (view.tracker = trackerAccess({ x: screen.width / 2 - 101, y: screen.height / 2 - 35 })),
    (view.hintBar = hintBar(TableHintBar, { y: 130 })),
    (view.dealHint2 = hintBar(DealerHintBar, { y: 180 })),
    gifts,
  );
  view.piles.rings = view.countdownTimeBars;
  view.tracker.centerSeat = view.centerSeat;
  return view;
}

/** Beyond the left edge of the screen until it slides in; a notch leaves it more room. */
function bonusButton(props: NodeProps): GameBonusBtn {
  const view = make(GameBonusBtn, props);
  view.hiddenX = -screen.width / 2 - 100;
  view.offset = 155 + (screen.width > 1350 ? NOTCH_HEIGHT : 0);
  view.button = iconButton('next', 'gold', {}, () => view.onBtnAdBonusClicked());
  view.node.add(view.button, text('+2,000', 'small', { y: 34, ink: 'amount' }));
  return view;
}

function piggyBank(props: NodeProps): Button {
  const made = make(Button, { width: 80, height: 88, ...props });
  made.node.addComponent(ButtonAudio);
  made.node.addComponent(ButtonCursor);
  const pig = smallPig(made, { y: -30 });
  made.onClick = () => pig.onOpenBtnClk();
  made.onState = ({ isPressed }) => (pig.node.scale = isPressed ? 0.94 : 1);
  made.node.add(pig);
  return made;
}

/** Lies where training has the button for a new game. */
function networkState(props: NodeProps): NetworkState {
  const view = make(NetworkState, props);
  view.states = ['lost', 'poor', 'fair', 'good'].map((state) => picture(`signal/${state}`, { y: 1 }).node);
  view.node.add(picture('kit/plate', { width: 46, height: 40 }, ...view.states));
  return view;
}

export default prefab(RezUrideScene, (view) => {
  const left = -screen.width / 2;
  const right = screen.width / 2;
  const top = screen.height / 2;
  view.node.addComponent(RezUrideSceneAudio);
  view.node.addComponent(GiftPrefabCache);
  return [
    ownTable(),
    (view.controller = table()),
    iconButton('back', 'quiet', { x: left + 39, y: top - 35 }, () => view.onBackButtonClk()),
    iconButton('settings', 'quiet', { x: right - 39, y: top - 35 }, () => view.onSettingBtnClk()),
    (view.btnChat = iconButton('chat', 'quiet', { x: right - 101, y: top - 35 }, () => view.onChatBtnClk())),
    (view.balance = balance('coin', { x: left + 170, y: top - 35, width: 164 }, () => view.onBuyBtnClk())),
    bonusButton({ y: 100 }),
    networkState({ x: left + 39, y: top - 95 }),
    piggyBank({ x: left + 52, y: top - 175 }),
    (view.btnNewGame = iconButton('again', 'quiet', { x: left + 39, y: top - 95 }, () =>
      view.onBtnNewGameClicked(),
    )),
    (view.btnShowIntegral = iconButton('info', 'quiet', { x: left + 97, y: top - 95 }, () =>
      view.onBtnShowIntegral(),
    )),
    eventBar({ x: right - 39, y: top - 97 }, view.controller.tracker.N_LeftCards.node),
    (view.chat = tableChat()),
    questNotice(),
  ];
});
