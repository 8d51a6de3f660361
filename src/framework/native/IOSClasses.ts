/** Methods that all ad networks have in common. */
interface AdMethods {
  'setAdUnitID:nativeId:': (placement: string, unit: string) => void;
  'getBannerHeight:': (placement: string) => void;
  'showBannerAd:': (placement: string) => void;
  'hideBannerAd:': (placement: string) => void;
  'isInterstitialAdLoaded:': (placement: string) => boolean;
  'isInterstitialAdShowing:': (blank: string) => boolean;
  'loadInterstitialAd:': (placement: string) => void;
  'showInterstitialAd:': (placement: string) => void;
}

/** The iOS app's static methods that the game calls, by class and selector. */
export interface IOSClasses {
  DeviceUtil: {
    getDeviceModel: () => string;
    getAppVersion: () => string;
    'putCrashReportUserData:userValue:': (key: string, value: string) => void;
    'setCrashReportUserId:': (userId: string) => void;
    vibrate: () => void;
    openMarket: () => void;
    /** Opens the app's review page in the app store. */
    openComment: () => void;
    'openStorePage:': (link: string) => void;
    'checkAppInstalled:': (scheme: string) => boolean;
    'sendWhatsAppMessage:andScreenShotFilePath:': (text: string, file: string) => void;
    'sendSupportEmail:': (text: string) => void;
    requestTrackingAuthorization: () => void;
    /** The result is sent to `onSignWithApple` or `onSignWithAppleFail` of the global object `njb`. */
    signInWithApple: () => void;
    isSupportAppleSignIn: () => boolean;
  };
  InAppPurchaseUtil: {
    /** Takes product ids, separated by commas. */
    'getSkuDetails:': (products: string) => void;
    'getNewSkuDetails:': (products: string) => void;
    'buyProduct:inQuantity:': (product: string, quantity: string) => void;
    'finishTransaction:': (transactionId: string) => void;
  };
  LocalNotification: {
    'addNoticfy:titleStr:contentStr:delay:jumpKey:': (
      id: string,
      title: string,
      content: string,
      seconds: number,
      jumpKey: string,
    ) => void;
    'removeNoticfy:': (id: string) => void;
    getIsFromTournamentNotify: () => boolean;
  };
  AppController: {
    'Share:title:': (text: string, title: string) => void;
  };
  IronSrcAdsProxy: AdMethods & { initIronSourceSdk: () => void };
  AdmobAdsProxy: AdMethods;
  FacebookAdsProxy: AdMethods;
}
