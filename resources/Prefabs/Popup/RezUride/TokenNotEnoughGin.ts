import { GIN_RUMMY_OFFLINE_CONFIG } from '#data/VornixConfig';
import { prefab } from '#engine/prefab';
import { button } from '#framework/pieces/buttons';
import { text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { GameUtils } from '#framework/util/GameUtils';
import { sign } from '#game/popups/message';
import { TokensNotEnough } from '#game/popups/TokensNotEnough';

const gift = GameUtils.formatNumber(GIN_RUMMY_OFFLINE_CONFIG.VIDEO_BONUS);

export default prefab(TokensNotEnough, (view) => [
  (view.blackBg = dimmer()),
  (view.popupBg = popupWindow({
    width: 540,
    height: 340,
    title: text('Not Enough Tokens', 'title'),
    content: [
      sign('icon/coin'),
      text(`+${gift}`, 'bigNumber', { x: -100, y: 26, align: 'left' }),
      text('A gift for you: play on!', 'body', { x: -100, y: -26, align: 'left' }),
    ],
    buttons: [
      button('red', 'Leave', {}, () => view.onBackButtonClk()),
      button('gold', 'Collect', {}, () => view.onBtnCollectClicked()),
    ],
  })),
]);
