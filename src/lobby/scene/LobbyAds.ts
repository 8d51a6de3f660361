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
/** Seconds away from the game that an ad may follow. */
const LONG_AWAY = 300;
const RETURN_CHANCE = 0.8;
/** Of those who have seen an ad, so many hear how to be rid of them. */
const OFFER_CHANCE = 0.2;

/** Full-screen ads between two games: after one, when nothing happens for long, and when the player comes back. */
export class LobbyAds extends BaseComponent {
  static override readonly className: string = 'LobbyAds';

  #leftAt = 0;

  override initComplete() {
    this.#rest();
    for (const placement of [RETURN, IDLE] as const) IAds.loadInterstitialAd(placement);
    this.gameCore.uiMng.addListener('VX_Ads_Close', this, this.onInterstitialAdClose);
  }

  /** Nobody is kept from the next game of a tournament. */
  showAfterGame() {
    const { instantGameANMMng, gameMng } = this.gameCore;
    if (instantGameANMMng || gameMng.roomType !== GIN_ROOM_TYPE.TOURNAMENT) this.#show('Ad_Full');
  }

  #show(placement: Placement) {
    const host = this.gameCore.instantGameANMMng;
    if (host) void host.showInterstitialAd();
    else IAds.showInterstitialAd(placement);
  }

  /** Popups stop the count, and the last one that closes begins it anew. */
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

  /** One that does show by then is replaced when it closes. */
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
