import { prefab } from '#engine/prefab';
import { button } from '#framework/pieces/buttons';
import { tabs } from '#framework/pieces/tabs';
import { text } from '#framework/pieces/text';
import { tip } from '#framework/pieces/tip';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { RezUrideClassicBetView } from '#lobby/modes/RezUrideClassicBetView';
import { POINTS } from '#lobby/modes/variants';
import { stakeField } from '#resources/Scenes/RezUrideLobby/stakeField';

const WIDTH = 420;

export default prefab(RezUrideClassicBetView, (view) => {
  const refusal = tip();
  return [
    (view.blackBg = dimmer()),
    (view.popupBg = popupWindow({
      width: 540,
      height: 386,
      title: (view.titleLabel = text('', 'title')),
      content: [
        text('POINTS', 'heading', { x: -WIDTH / 2, y: 62, align: 'left', isCalm: true }),
        (view.pointTabs = tabs(POINTS.map(String), { x: 60, y: 62, width: 300 }, (index) =>
          view.pointToggleClicked(index),
        )),
        (view.stake = stakeField(refusal, { y: -36, width: WIDTH })),
      ],
      buttons: [button('green', 'CREATE TABLE', {}, (touch) => view.onPlayClick(touch))],
      onClose: () => view.onCloseBtnClk(),
    })),
    refusal,
  ];
});
