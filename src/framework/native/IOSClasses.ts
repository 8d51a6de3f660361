/** The same for every ad network. */
interface Interstitials {
  'setAdUnitID:nativeId:': (placement: string, unit: string) => void;
  'getBannerHeight:': (placement: string) => void;
  'showBannerAd:': (placement: string) => void;
  'hideBannerAd:': (placement: string) => void;
  'isInterstitialAdLoaded:': (placement: string) => boolean;
  'isInterstitialAdShowing:': (blank: string) => boolean;
  'loadInterstitialAd:': (placement: string) => void;
  'showInterstitialAd:': (placement: string) => void;
}

/** What the game calls in the iOS app: static methods by their selectors. */
export interface IOSClasses {
  DeviceUtil: {
    getDeviceModel: () => string;
    getAppVersion: () => string;
    'putCrashReportUserData:userValue:': (key: string, value: string) => void;
    'setCrashReportUserId:': (userId: string) => void;
    vibrate: () => void;
    openMarket: () => void;
    /** The store's page for reviews. */
    openComment: () => void;
    'openStorePage:': (link: string) => void;
    'checkAppInstalled:': (scheme: string) => boolean;
    'sendWhatsAppMessage:andScreenShotFilePath:': (text: string, file: string) => void;
    'sendSupportEmail:': (text: string) => void;
    requestTrackingAuthorization: () => void;
    /** The answer comes to `onSignWithApple` or `onSignWithAppleFail` of `njb`. */
    signInWithApple: () => void;
    isSupportAppleSignIn: () => boolean;
  };
  InAppPurchaseUtil: {
    /** Ids joined by commas. */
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
  IronSrcAdsProxy: Interstitials & { initIronSourceSdk: () => void };
  AdmobAdsProxy: Interstitials;
  FacebookAdsProxy: Interstitials;
}
