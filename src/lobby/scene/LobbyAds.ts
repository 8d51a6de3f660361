import { UIInfo } from '#data/UIInfo';
import { GIN_ROOM_TYPE, LOBBY_IDLE_AD_TIME } from '#data/VornixConfig';
import { scheduleOnce } from '#engine/schedule';
import { BaseComponent } from '#framework/ui/RootComponent';
import { now } from '#model/now';
import { ITarvel } from '#network/ITarvel';
import type { Placement } from '#platform/ads/AdsConfig';
import { IAds } from '#platform/ads/IAds';

const IDLE = 'Ad_LobbyIdle';
const RETURN = 'Ad_LobbyFromBackground';
/** An ad is shown if the game was in the background for longer than this many seconds. */
const LONG_AWAY = 300;
const RETURN_CHANCE = 0.8;
/** Probability that a player who has just seen an ad gets an offer to remove all ads. */
const OFFER_CHANCE = 0.2;

/** Shows full-screen ads in the lobby: after a game, after some idle time, and after a long time in the background. */
export class LobbyAds extends BaseComponent {
  static override readonly className: string = 'LobbyAds';

  #leftAt = 0;

  override initComplete() {
    this.#rest();
    for (const placement of [RETURN, IDLE] as const) IAds.loadInterstitialAd(placement);
    this.gameCore.uiMng.addListener('VX_Ads_Close', this, this.onInterstitialAdClose);
  }

  /**
   * Shows an ad after a game, but not after a tournament game, so that the player can continue at once. Instant games
   * always show it.
   */
  showAfterGame() {
    const { instantGameANMMng, gameMng } = this.gameCore;
    if (instantGameANMMng || gameMng.roomType !== GIN_ROOM_TYPE.TOURNAMENT) this.#show('Ad_Full');
  }

  #show(placement: Placement) {
    const host = this.gameCore.instantGameANMMng;
    if (host) void host.showInterstitialAd();
    else IAds.showInterstitialAd(placement);
  }

  /**
   * Restarts the idle time. While a popup is open the time does not run, and it restarts when the last popup closes.
   */
  #rest() {
    this.gameCore.gameMng.lobbyIdleTime = LOBBY_IDLE_AD_TIME;
  }

  override update(dt: number) {
    const { gameMng, uiMng } = this.gameCore;
    if (gameMng.lobbyIdleTime <= 0) return;
    gameMng.lobbyIdleTime -= dt;
    if (gameMng.lobbyIdleTime > 0 || uiMng.hasPopupOpen() || IAds.isInterstitialAdShowing()) return;
    this.#show(IDLE);
    this.#loadSoon(IDLE);
    this.#rest();
  }

  /** Loads the next ad after a second. If an ad is still open then, the next one loads when it closes. */
  #loadSoon(placement: Placement) {
    const load = () => {
      if (!IAds.isInterstitialAdShowing()) IAds.loadInterstitialAd(placement);
    };
    scheduleOnce(this, load, 1);
  }

  override onEnterBackground() {
    super.onEnterBackground();
    this.#leftAt = now();
  }

  override onEnterForeground() {
    super.onEnterForeground();
    const isDue = this.#leftAt > 0 && now() - this.#leftAt > LONG_AWAY;
    this.#leftAt = 0;
    this.#rest();
    if (!isDue) return;
    if (!this.gameCore.instantGameANMMng || Math.random() <= RETURN_CHANCE) this.#show(RETURN);
    this.#loadSoon(RETURN);
  }

  onInterstitialAdClose({ id }: { id: string }) {
    const { uiMng } = this.gameCore;
    if (!uiMng.hasPopupOpen()) this.#rest();
    if (id === IDLE || id === RETURN) IAds.loadInterstitialAd(id);
    const hasAds = ITarvel.getCurPlayer()?.trProfile.noAds === false;
    if (hasAds && Math.random() < OFFER_CHANCE) uiMng.openUI(UIInfo.REMOVE_ADS_TIP);
  }
}
