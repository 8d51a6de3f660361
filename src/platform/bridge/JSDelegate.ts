import { Component } from '#engine/component';
import { LogUtil } from '#framework/util/LogUtil';
import { native } from '#framework/native/native';
import { ITarvel } from '#network/ITarvel';
import { IAFAnalytics } from '../analytics/IAFAnalytics';
import { IFBAnalytics } from '../analytics/IFBAnalytics';
import { IPay } from '../pay/IPay';
import { njb } from './njb';

/** Registers the callbacks that the apps' native code uses to call the game. Part of the start screen. */
export class JSDelegate extends Component {
  static override readonly className: string = 'JSDelegate';

  override onLoad() {
    IAFAnalytics.init(sendReferrer, sendReferrer);
    IFBAnalytics.init();
    IPay.init();
    native.JSBridgeHelper?.initProxy({
      onLauchQueryGet(query) {
        LogUtil.info('IPayNative', '---------- Get Launch Query Info ------------');
        njb.onReceiveLaunchQuery(query);
      },
    });
  }
}

/**
 * Tells the server where the player came from. The login request contains the same information, so nothing is sent
 * before the login.
 */
function sendReferrer() {
  LogUtil.info('JSDelegate', '---------- Get RegisterInfo ------------');
  if (ITarvel.getCurPlayer()) ITarvel.sendMsg('registerInfo', { i: IAFAnalytics.getAFOpenRef() });
}
