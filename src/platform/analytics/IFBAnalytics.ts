import { native } from '#framework/native/native';

/** Events that the apps report to the social network. Browsers report nothing. */
export const IFBAnalytics = {
  keys: {
    IS_FIRST_LAUNCH: 'is_first_launch',
    REGIST_SUCCESS: 'regist_success',
    REGIST_FACEBOOK: 'regist_facebook',
    INVITE_BTN_CLICK: 'click_invite',
    SEND_INVITE: 'send_invite',
    ROUND_FINISH_COUNT: 'round_finish_count',
    BUY_BTN_CLICK: 'click_buy',
    BUY_SUCCESS: 'buy_success',
    OPEN_STORE_LOBBY: 'open_store_lobby',
    OPEN_STORE_GAME: 'open_store_game',
    OPEN_STORE_CHIPSOUT_GAME: 'open_store_chipsout_game',
    OPEN_STORE_CHIPSOUT_OTHER: 'open_store_chipsout_other',
  },

  init() {
    native.FBAnalyticsHelper?.initFBAnalyticsProxy({});
  },
  logCompletedRegistrationEvent(name: string) {
    native.FBAnalyticsHelper?.logCompletedRegistrationEvent(name);
  },
  logInviteEvent(name: string) {
    native.FBAnalyticsHelper?.logInviteEvent(name);
  },
  /** Reports a step of a purchase, from opening the store to paying. `room` is the first word of the room's name. */
  logBuyEvent(name: string, productId: string, sceneKey: string, room: string, price: number) {
    native.FBAnalyticsHelper?.logBuyEvent(name, productId, sceneKey, room, price);
  },
  logUserEvent(name: string, parameterName = 'action', parameterValue = name) {
    native.FBAnalyticsHelper?.logUserEvent(name, parameterName, parameterValue);
  },
  logCountEvent(name: string, count: number) {
    native.FBAnalyticsHelper?.logCountEvent(name, count);
  },
};
