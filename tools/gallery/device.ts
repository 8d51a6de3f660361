import type { GameCore } from '#core/GameCore';
import { make, Node } from '#engine/node';
import { callAndroid } from '#framework/native/callNative';
import { button } from '#framework/pieces/buttons';
import { text } from '#framework/pieces/text';
import { IAds } from '#platform/ads/IAds';
import { njb } from '#platform/bridge/njb';
import { TestDevice } from '#testing/TestDevice';
import { IPay } from '#platform/pay/IPay';
import { IFacebook } from '#platform/social/IFacebook';
import { RunWhenShown } from './RunWhenShown';

/** Creates buttons that start a purchase, a video or a login on a simulated phone, each with a different result. */
export default function phoneTester() {
  const phone = new TestDevice('Android');
  const resultLabel = text('Ask the phone something', 'heading', { y: -130 });
  const callsLabel = text('', 'second', { y: -190, wrapWidth: 900 });
  const showResult = (result: string) => {
    resultLabel.string = result;
    callsLabel.string = phone.calls
      .slice(-3)
      .map(([name]) => name)
      .join('   ');
  };

  const buy = (purchases: TestDevice['purchaseOutcome']) => () => {
    phone.purchaseOutcome = purchases;
    deliveryCount = 0;
    showResult('The store is asked');
    callAndroid('com/vornix/utils/CatapultBillingMain', 'startPurchase', 'coins_1', '');
  };
  let deliveryCount = 0;
  const watchVideo = (isVideoWatched: boolean) => () => {
    phone.isVideoWatched = isVideoWatched;
    IAds.showVideoAd((isEarned) => showResult(isEarned ? 'The video pays' : 'The video pays nothing'));
  };
  const logIn = (login: TestDevice['login']) => () => {
    phone.login = login;
    IFacebook.login((id) => showResult(id ? `Player ${id} is logged in` : 'The login was refused'));
  };

  const rows: [string, () => void][][] = [
    [
      ['Buy', buy('paid')],
      ['Buy, refused', buy('refused')],
      ['Buy, comes twice', buy('twice')],
    ],
    [
      ['Watch a video', watchVideo(true)],
      ['Close the video', watchVideo(false)],
    ],
    [
      ['Log in', logIn({ id: '77', token: 'secret' })],
      ['Log in, refused', logIn(null)],
    ],
  ];
  const buttons = rows.flatMap((row, line) =>
    row.map(([name, onClick], column) =>
      button('violet', name, { x: (column - 1) * 270, y: 200 - line * 90, width: 250 }, onClick),
    ),
  );

  const starter = make(RunWhenShown);
  starter.onShown = () => {
    const gameMng = {
      catappultBuy() {
        deliveryCount++;
        showResult(`Delivered ${deliveryCount} time(s)`);
      },
      skuDetailsFilter: () => [],
      purchaseFail: (status: string) => showResult(`Not bought: ${status}`),
    };
    IAds.init();
    IPay.init();
    njb.setGameCore({ gameMng, uiMng: { hideLoading() {} } } as unknown as GameCore);
  };
  starter.onDestroyed = () => phone.remove();
  return new Node({}, ...buttons, resultLabel, callsLabel, starter);
}
