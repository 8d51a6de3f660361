import { ITarvel } from '#network/ITarvel';
import { AdsConfig, type Placement } from './AdsConfig';
import { IAdsIronSrc, type AdsListener, type AdsProvider } from './AdsProvider';
import { VideoAds } from './VideoAds';

type AdsEvent = 'VX_Ads_Open' | 'VX_Ads_Close' | 'VX_Ads_Load_Succ' | 'VX_Ads_Load_Fail';

/**
 * All ads in apps and browsers. Full-screen ads are loaded in advance, and their events reach listeners the same way as
 * server messages. Instant games use `InstantGameANMManager` instead.
 */
export class Ads extends VideoAds implements AdsListener {
  /** The id passed to native code for ads that the game draws itself. */
  readonly AD_NATIVE = '';
  readonly adsHelper = new Map<string, AdsProvider>([[IAdsIronSrc.name, IAdsIronSrc]]);
  #config: AdsConfig | null = null;
  #isInited = false;

  /** Called for each new game core, but the ad units are registered only once. */
  override init() {
    super.init();
    if (this.#isInited) return;
    this.#isInited = true;
    for (const provider of this.adsHelper.values()) provider.init(this);
    this.initAdUnit();
  }

  get config() {
    return (this.#config ??= new AdsConfig());
  }

  initAdUnit() {
    for (const placement of this.config.getPlacementList())
      for (const providerName of this.config.getProviderList(placement))
        this.adsHelper
          .get(providerName)
          ?.setAdUnitID(placement, this.config.getAdNativeId(placement, providerName));
  }

  get #hasPaidForNoAds() {
    return ITarvel.getCurPlayer()?.trProfile.noAds ?? false;
  }

  #getProvider(name: string | null) {
    return name === null ? undefined : this.adsHelper.get(name);
  }

  #getProviders(placement: string) {
    return this.config.getProviderList(placement).flatMap((name) => this.#getProvider(name) ?? []);
  }

  #getChiefProvider(placement: string) {
    return this.#getProvider(this.config.getChiefProvider(placement));
  }

  loadInterstitialAd(placement: Placement) {
    if (this.#hasPaidForNoAds || 100 * Math.random() > this.config.getLoadPercent(placement)) return;
    this.#getChiefProvider(placement)?.loadInterstitialAd(placement);
  }

  /** Shows the main network's ad, or else the first ad that another network has loaded. */
  showInterstitialAd(placement: Placement) {
    if (this.#hasPaidForNoAds) return;
    const providers = [this.#getChiefProvider(placement), ...this.#getProviders(placement)];
    const loadedProvider = providers.find((provider) => provider?.isInterstitialAdLoaded(placement));
    if (!loadedProvider) return;
    loadedProvider.showInterstitialAd(placement);
    this.#sendEvent('VX_Ads_Open', placement, loadedProvider.name);
  }

  isInterstitialAdLoaded = (placement: Placement) =>
    this.#getChiefProvider(placement)?.isInterstitialAdLoaded(placement) ?? false;

  isInterstitialAdShowing = () =>
    [...this.adsHelper.values()].some((provider) => provider.isInterstitialAdShowing());

  showBannerAd(placement: Placement) {
    this.#getChiefProvider(placement)?.showBannerAd(placement);
  }

  hideBannerAd(placement: Placement) {
    for (const provider of this.#getProviders(placement)) provider.hideBannerAd(placement);
  }

  #sendEvent(event: AdsEvent, placement: string, providerName: string) {
    ITarvel.onMsgReceived(event, { id: placement, provider: providerName });
  }

  onInterstitialAdLoadSucc(placement: string, providerName: string) {
    this.#sendEvent('VX_Ads_Load_Succ', placement, providerName);
  }

  /** Requests an ad from the next network, if there is one. */
  onInterstitialAdLoadFailure(placement: string, providerName: string) {
    this.#sendEvent('VX_Ads_Load_Fail', placement, providerName);
    this.#getProvider(this.config.getAlternateProvider(placement, providerName))?.loadInterstitialAd(
      placement,
    );
  }

  onInterstitialAdClose(placement: string, providerName: string) {
    this.#sendEvent('VX_Ads_Close', placement, providerName);
  }
}

export const IAds = new Ads();
