import { runtime, type OperatingSystem } from '#data/Config';
import { GameData } from '#data/GameData';
import { Base64 } from '#framework/util/Base64';
import { native } from '#framework/native/native';
import { njb } from '#platform/bridge/njb';
import type { HostPurchase } from '#platform/pay/stores/instantGames';
import type { InstantGamesSdk } from '#platform/ads/InstantGameANMManager';
import type { LoginStatus, SocialSdk } from '#platform/social/sdk';
import type { AdsDelegate, FacebookDelegate, NativeLayer, PayDelegate } from '#framework/native/NativeLayer';

const OBJECTS = [
  'DeviceUtil',
  'SplashHelper',
  'PayHelper',
  'JSBridgeHelper',
  'AdsHelper',
  'FacebookHelper',
  'FBAnalyticsHelper',
  'AFHelper',
  'FirebaseHelper',
] as const satisfies (keyof NativeLayer)[];

/** Returns the title of a product. "com.example.android.50diamonds" is sold as "50 diamonds". */
const titleOf = (productId: string) => productId.split('.').at(-1)!.replace(/^\d+/, '$& ');

/** Calls `say` asynchronously, because real devices answer only after the call has returned. */
const later = (say: () => void) => void Promise.resolve().then(say);

/**
 * Replaces everything around the game: the native code, stores and networks of a phone, or the scripts of the social
 * network on a page. It records all calls, and tests choose the results:
 *
 *     const device = new TestDevice('Android');
 *     device.purchases = 'twice';
 */
export class TestDevice {
  /** All recorded calls: the object or class with its method, followed by the arguments. */
  readonly calls: [name: string, ...values: unknown[]][] = [];

  purchases: 'paid' | 'refused' | 'late' | 'twice' = 'paid';
  /** The price of every product in dollars. */
  price = 0.99;
  isVideoWatched = true;
  /** Whether ads of instant games can be loaded and shown. */
  hasAds = true;
  /** The player who logs in to the social network, or null if the login is refused. */
  login: { id: string; token: string } | null = { id: '77', token: 'secret' };

  #pay: PayDelegate | null = null;
  #ads: AdsDelegate | null = null;
  #purchase = 0;
  readonly #lateOnes: (() => void)[] = [];

  constructor(os: OperatingSystem) {
    runtime.os = os;
    if (os === 'Browser') {
      Object.assign(globalThis, { FB: this.#pageSdk, FBInstant: this.#instantGamesSdk });
      return;
    }
    for (const name of OBJECTS) Object.assign(native, { [name]: this.#object(name) });
    native.downloadPicture = (...values) => this.#call('downloadPicture', values);
    if (os === 'Android')
      native.callAndroid = (path, method, _signature, ...values) =>
        this.#call(`${path.split('/').at(-1)}.${method}`, values);
    if (os === 'iOS')
      native.callIOS = (name, selector, ...values) => this.#call(`${name}.${selector}`, values);
  }

  /** Removes the simulated device. After that the game runs in a plain browser. */
  remove() {
    runtime.os = 'Browser';
    for (const name of Object.keys(native)) delete native[name as keyof NativeLayer];
    globalThis.FB = globalThis.FBInstant = undefined;
  }

  /** Results of the calls by their names, or functions that are called instead. All other calls do nothing. */
  readonly answers: Record<string, unknown> = {
    'PayHelper.initProxy': (delegate: PayDelegate) => (this.#pay = delegate),
    'AdsHelper.initAdsProxy': (delegate: AdsDelegate) => (this.#ads = delegate),
    'AdsHelper.isVideoAdLoaded': true,
    'AdsHelper.showVideoAd': () => later(() => this.#ads?.onVideoAdClose(this.isVideoWatched)),
    'AFHelper.getAFInstallRef': '',
    'AFHelper.getAFOpenRef': '',
    'FirebaseHelper.getToken': '',

    'FacebookHelper.getLoginStatus': (delegate: FacebookDelegate) =>
      later(() => delegate.onGetLoginStatus?.(JSON.stringify(this.#loginStatus))),
    'FacebookHelper.login': (delegate: FacebookDelegate) =>
      later(() => delegate.onLogin?.(this.login?.id ?? null, this.login?.token ?? null)),
    'FacebookHelper.logout': (delegate: FacebookDelegate) => later(() => delegate.onLogout?.()),
    'FacebookHelper.invite': (delegate: FacebookDelegate) =>
      later(() => delegate.onInvite?.('{"to":["78"]}')),
    downloadPicture: (_address: string, _path: string, done: (isGood: boolean) => void) =>
      later(() => done(true)),

    'InAppBillingUtil.getSkuDetails': (ids: string) =>
      this.#tellPrices(ids, (productId, priceTxt, priceAmountMicros) => ({
        productId,
        oneTimePurchaseOfferDetails: {
          formattedPrice: priceTxt,
          priceCurrencyCode: 'USD',
          priceAmountMicros,
        },
      })),
    'AmazonInAppPurchaseUtil.getSkuDetails': (ids: string) =>
      this.#tellPrices(ids, (productId, priceTxt) => ({
        productId,
        priceTxt,
        price: this.price,
        currency: 'USD',
      })),
    'CatapultBillingMain.getSkuDetails': (ids: string) =>
      this.#tellPrices(ids, (sku, price, priceAmountMicros) => ({
        sku,
        price,
        priceCurrencyCode: 'USD',
        priceAmountMicros,
      })),
    'InAppPurchaseUtil.getSkuDetails:': (ids: string) => this.#tellApplePrices(ids),
    'InAppPurchaseUtil.getNewSkuDetails:': (ids: string) => this.#tellApplePrices(ids),

    'InAppBillingUtil.buyProduct': (productId: string, developerPayload: string) =>
      this.#sell((orderId) => ({ productId, orderId, developerPayload, purchaseToken: `token ${orderId}` })),
    'CatapultBillingMain.startPurchase': (productId: string) =>
      this.#sell((orderId) => ({ productId, orderId, purchaseToken: `token ${orderId}` })),
    'AmazonInAppPurchaseUtil.buyProduct': (sku: string) =>
      this.#sell((receiptId) => ({ sku, receiptId }), 'amazon'),
    'InAppPurchaseUtil.buyProduct:inQuantity:': (productId: string) =>
      this.#settle((orderId) => njb.oniOSBuyResponse(Base64.encode(productId), orderId)),
  };

  #object(name: string) {
    const get =
      (_: object, method: string) =>
      (...values: unknown[]) =>
        this.#call(`${name}.${method}`, values);
    return new Proxy({}, { get });
  }

  #call(name: string, values: unknown[]): never {
    this.calls.push([name, ...values]);
    const answer = this.answers[name];
    return (
      typeof answer === 'function' ? (answer as (...values: unknown[]) => unknown)(...values) : answer
    ) as never;
  }

  #tellPrices(ids: string, row: (id: string, text: string, micros: number) => object) {
    const rows = ids
      .split(',')
      .map((id) => JSON.stringify({ title: titleOf(id), ...row(id, `$${this.price}`, this.price * 1e6) }));
    later(() => this.#pay?.onSkuDetailsGet(Base64.encode(rows.join('|'))));
  }

  #tellApplePrices(ids: string) {
    this.#tellPrices(ids, (productId, price) => ({
      productId,
      price,
      pricenum: this.price,
      price_currency_code: 'USD',
    }));
  }

  #sell(purchase: (orderId: string) => object, signature = 'signature') {
    this.#settle((orderId) =>
      this.#pay?.onPurchaseSuccess(
        '',
        Base64.encode(JSON.stringify(purchase(orderId))),
        Base64.encode(signature),
      ),
    );
  }

  #settle(deliver: (orderId: string) => void) {
    const orderId = `order ${++this.#purchase}`;
    const { purchases } = this;
    if (purchases === 'late') this.#lateOnes.push(() => deliver(orderId));
    else if (purchases === 'refused') later(() => this.#pay?.onPurchaseFail('', '1:Refused'));
    else later(() => deliver(orderId));
    if (purchases === 'twice') later(() => deliver(orderId));
  }

  get #hostProducts() {
    const ids = [...GameData.instantGameSkuIDList, ...GameData.instantGameSkuTokenIDList];
    const price = `$${this.price}`;
    return ids.map((productID) => ({
      productID,
      title: titleOf(productID),
      price,
      priceCurrencyCode: 'USD',
    }));
  }

  /**
   * The host of instant games answers a purchase only once. Its list of unconsumed purchases can report the same
   * purchase again.
   */
  #sellInstantly(productID: string) {
    this.#call('FBInstant.purchase', [productID]);
    return new Promise<HostPurchase>((done, refuse) => {
      if (this.purchases === 'refused') later(() => refuse(new Error('Refused')));
      else this.#settle((purchaseToken) => done({ productID, purchaseToken }));
    });
  }

  /** Completes the purchases that were made with `purchases = 'late'`. */
  deliver() {
    for (const deliver of this.#lateOnes.splice(0)) deliver();
  }

  get #loginStatus(): LoginStatus {
    if (!this.login) return { status: 'unknown', authResponse: null };
    const { id: userID, token: accessToken } = this.login;
    return { status: 'connected', authResponse: { userID, accessToken, grantedScopes: 'email' } };
  }

  get #pageSdk(): SocialSdk {
    const answer = (done: (status: LoginStatus) => void) => later(() => done(this.#loginStatus));
    return {
      init: (options) => this.#call('FB.init', [options]),
      AppEvents: { logPageView: () => this.#call('FB.logPageView', []) },
      getLoginStatus: answer,
      login: answer,
      ui: (options, done) => {
        this.#call('FB.ui', [options]);
        later(() => done({ request: '1', to: ['78'] }));
      },
    };
  }

  get #instantGamesSdk(): InstantGamesSdk {
    const run = (name: string) => {
      this.#call(name, []);
      return this.hasAds ? Promise.resolve() : Promise.reject(new Error('No fill'));
    };
    const ad = (kind: string) => (placement: string) => {
      this.#call(`FBInstant.${kind}`, [placement]);
      return Promise.resolve({ loadAsync: () => run(`${kind}.load`), showAsync: () => run(`${kind}.show`) });
    };
    return {
      player: {
        getID: () => this.login?.id ?? '',
        getName: () => 'Ann Lee',
        getPhoto: () => 'https://host.example/7',
        getConnectedPlayersAsync: () =>
          Promise.resolve([
            { getID: () => '78', getName: () => 'Bo', getPhoto: () => 'https://host.example/78' },
          ]),
        subscribeBotAsync: () => run('FBInstant.subscribeBot'),
      },
      onPause: (tell) => void this.#call('FBInstant.onPause', [tell]),
      setSessionData: (data) => void this.#call('FBInstant.setSessionData', [data]),
      shareAsync: () => run('FBInstant.share'),
      getSupportedAPIs: () => ['getInterstitialAdAsync', 'getRewardedVideoAsync', 'payments.purchaseAsync'],
      payments: {
        onReady: later,
        getCatalogAsync: () => Promise.resolve(this.#hostProducts),
        getPurchasesAsync: () => Promise.resolve([]),
        consumePurchaseAsync: (token) => Promise.resolve(this.#call('FBInstant.consumePurchase', [token])),
        purchaseAsync: ({ productID }) => this.#sellInstantly(productID),
      },
      canCreateShortcutAsync: () => Promise.resolve(true),
      createShortcutAsync: () => run('FBInstant.createShortcut'),
      getInterstitialAdAsync: ad('interstitial'),
      getRewardedVideoAsync: ad('video'),
    };
  }
}
