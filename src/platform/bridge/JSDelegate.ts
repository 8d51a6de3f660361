import { Component } from '#engine/component';
import { LogUtil } from '#framework/util/LogUtil';
import { native } from '#framework/native/native';
import { ITarvel } from '#network/ITarvel';
import { IAFAnalytics } from '../analytics/IAFAnalytics';
import { IFBAnalytics } from '../analytics/IFBAnalytics';
import { IPay } from '../pay/IPay';
import { njb } from './njb';

/** Registers the callbacks through which the native code of the apps calls the game. Part of the start screen. */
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

/** Tells the server where the player came from. Not needed before the login, because the login request contains it. */
function sendReferrer() {
  LogUtil.info('JSDelegate', '---------- Get RegisterInfo ------------');
  if (ITarvel.getCurPlayer()) ITarvel.sendMsg('registerInfo', { i: IAFAnalytics.getAFOpenRef() });
}
