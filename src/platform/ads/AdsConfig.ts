import { runtime } from '#data/Config';
import { settings } from '#data/settings';
import { RemoteConfig } from '../RemoteConfig';

/** Occasions for full-screen ads. The exception is `Ad_Banner`: it is meant for banners, which no screen shows. */
const PLACEMENTS = ['Ad_Banner', 'Ad_Full', 'Ad_Offline', 'Ad_LobbyFromBackground', 'Ad_LobbyIdle'] as const;
export type Placement = (typeof PLACEMENTS)[number];

/** Networks with this priority value or above are disabled. */
const DISABLED_PRIORITY = 100;

type PlacementTable = Partial<
  Record<
    string,
    {
      /** Percentage of ad requests that are actually sent. */
      readonly Percent: number;
      /**
       * Ad networks by name. The network with the lowest priority value is used first. A value of `DISABLED_PRIORITY`
       * or more disables a network.
       */
      readonly Provider: Record<string, { readonly UnitID: string; readonly Priority: number }>;
    }
  >
>;

function createDefaultPlacements(): PlacementTable {
  const adUnitId = runtime.os === 'Android' ? settings.adKeys.android : settings.adKeys.others;
  const rules = { Percent: 100, Provider: { IronSrc: { UnitID: adUnitId, Priority: 1 } } };
  return Object.fromEntries(PLACEMENTS.map((placement) => [placement, rules]));
}

/** Defines which ad networks are used on each occasion, and how often ads are requested. */
export class AdsConfig extends RemoteConfig<PlacementTable> {
  constructor() {
    const file = { folder: 'ads', file: 'adsconfig2.json', cacheKey: 'VX_Ads_Config' };
    super({ tag: 'AdsConfig', contentName: 'ads', ...file }, createDefaultPlacements());
  }

  getPlacementList = () => Object.keys(this.current);
  getProviderList = (placement: string) => Object.keys(this.current[placement]?.Provider ?? {});
  getLoadPercent = (placement: string) => this.current[placement]?.Percent ?? 0;
  getAdNativeId = (placement: string, providerName: string) =>
    this.current[placement]?.Provider?.[providerName]?.UnitID;

  getChiefProvider(placement: string) {
    return this.#findNextProviderName(placement, -Infinity);
  }

  /** Returns the next network to try after `providerName`, or null. */
  getAlternateProvider(placement: string, providerName: string) {
    const currentProvider = this.current[placement]?.Provider?.[providerName];
    return currentProvider ? this.#findNextProviderName(placement, currentProvider.Priority) : null;
  }

  /**
   * Returns the network with the lowest priority value greater than `previousPriority`. If two networks have the same
   * value, the first one in the configuration is used.
   */
  #findNextProviderName(placement: string, previousPriority: number): string | null {
    let lowestPriority = DISABLED_PRIORITY;
    let nextProviderName: string | null = null;
    for (const [name, provider] of Object.entries(this.current[placement]?.Provider ?? {})) {
      const isBetter = provider?.Priority > previousPriority && provider.Priority < lowestPriority;
      if (!isBetter) continue;
      lowestPriority = provider.Priority;
      nextProviderName = name;
    }
    return nextProviderName;
  }
}
