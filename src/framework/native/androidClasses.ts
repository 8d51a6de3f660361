/** JNI signatures of the methods that all ad networks have in common. */
const adMethods = {
  setAdUnitID: '(Ljava/lang/String;Ljava/lang/String;)V',
  getBannerHeight: '(Ljava/lang/String;)V',
  showBannerAd: '(Ljava/lang/String;)V',
  hideBannerAd: '(Ljava/lang/String;)V',
  isInterstitialAdLoaded: '(Ljava/lang/String;)Z',
  isInterstitialAdShowing: '(Ljava/lang/String;)Z',
  loadInterstitialAd: '(Ljava/lang/String;)V',
  showInterstitialAd: '(Ljava/lang/String;)V',
} as const;

/** The Android app's static methods that the game calls, grouped by class, with their JNI signatures. */
export const androidClasses = {
  'com/vornix/MainActivity': {
    hideSplash: '()V',
    showSplash: '()V',
  },
  'com/vornix/utils/DeviceUtil': {
    firstSceneLoaded: '()V',
    getNetworkType: '()Ljava/lang/String;',
    hasNetwork: '()Z',
    checkGooglePlayExist: '()Z',
    getDeviceModel: '()Ljava/lang/String;',
    getAppVersion: '()Ljava/lang/String;',
    getDeviceDetail: '()Ljava/lang/String;',
    putCrashReportUserData: '(Ljava/lang/String;Ljava/lang/String;)V',
    setCrashReportUserId: '(Ljava/lang/String;)V',
    /** Takes the duration in milliseconds. */
    vibrate: '(I)V',
    areNotificationsEnabled: '()Z',
    goToNotificationSetting: '()V',
    openMarket: '()V',
    openStorePage: '(Ljava/lang/String;)V',
    /** Whether an app is installed. Takes the app's package name. */
    checkApkExist: '(Ljava/lang/String;)Z',
    /** Takes the message's text. The second argument is always empty. */
    sendWhatsAppMessage: '(Ljava/lang/String;Ljava/lang/String;)V',
  },
  // In all stores, `getSkuDetails` takes product ids separated by commas.
  'com/vornix/utils/InAppBillingUtil': {
    getSkuDetails: '(Ljava/lang/String;)V',
    /** Takes the product id and the purchase id. */
    buyProduct: '(Ljava/lang/String;Ljava/lang/String;)V',
    /** Takes the purchase token. */
    consumePurchase: '(Ljava/lang/String;)V',
    getPurchases: '()V',
    reconnectIABService: '()V',
  },
  'com/vornix/utils/AmazonInAppPurchaseUtil': {
    getSkuDetails: '(Ljava/lang/String;)V',
    buyProduct: '(Ljava/lang/String;)V',
    /** Takes the receipt id. */
    consumePurchase: '(Ljava/lang/String;)V',
    getPurchases: '()V',
  },
  'com/vornix/utils/CatapultBillingMain': {
    getSkuDetails: '(Ljava/lang/String;)V',
    /** Takes the product id and the purchase id. */
    startPurchase: '(Ljava/lang/String;Ljava/lang/String;)V',
    /** Takes the purchase token. */
    consumePurchase: '(Ljava/lang/String;)V',
  },
  'com/vornix/notification/NtfctHelper': {
    /** Takes the notification's number, its delay in seconds, a 0, and its content as JSON in base64. */
    startNotifyCountdown: '(IJJLjava/lang/String;)V',
    cancelAllNotifyCountdown: '()V',
  },
  'com/vornix/ads/ironsrc/IronSrcAdsHelper': adMethods,
  'com/vornix/ads/admob/AdmobAdsHelper': adMethods,
  'com/vornix/ads/facebook/FacebookAdsHelper': adMethods,
} as const;
