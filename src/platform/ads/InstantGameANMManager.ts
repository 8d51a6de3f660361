import { Command } from '#data/Command';
import { runtime } from '#data/Config';
import { scheduleOnce, unschedule } from '#engine/schedule';
import { BaseManager } from '#framework/BaseManager';
import { LogUtil } from '#framework/util/LogUtil';
import type { HostPayments } from '../pay/stores/instantGames';
import { findInstantGame } from '../social/FBAppConfig';

/** An ad of the host of instant games. */
interface HostAd {
  loadAsync(): Promise<void>;
  /** Settles when the player is through with it. */
  showAsync(): Promise<void>;
}

/** What the game uses of the host's own script. */
export interface InstantGamesSdk {
  readonly player: {
    getID(): string;
    getName(): string;
    /** The address of his picture. */
    getPhoto(): string;
    /** His friends who play this game too. */
    getConnectedPlayersAsync(): Promise<
      readonly { getID(): string; getName(): string; getPhoto(): string }[]
    >;
    /** Asks him whether the game may write to him. */
    subscribeBotAsync(): Promise<void>;
  };
  /** The player looks elsewhere. */
  onPause(tell: () => void): void;
  /** Goes along when the game's own bot hears that he has left. */
  setSessionData(data: object): void;
  /** Some hosts have none. */
  readonly payments?: HostPayments;
  /** The picture is a data address. */
  shareAsync(share: { intent: string; image: string; text: string; data: object }): Promise<void>;
  getSupportedAPIs(): readonly string[];
  canCreateShortcutAsync(): Promise<boolean>;
  createShortcutAsync(): Promise<void>;
  getInterstitialAdAsync(placement: string): Promise<HostAd>;
  getRewardedVideoAsync(placement: string): Promise<HostAd>;
}

declare global {
  // The name is the script's.
  var FBInstant: InstantGamesSdk | undefined;
}

/** Of the moments for an ad, so many are taken. */
const SHOW_CHANCE = 0.5;
/** Seconds until the host is asked again for a video that it did not have. Hosts refuse whoever asks too often. */
const PAUSE = 30;

const log = (text: string, error: unknown) =>
  LogUtil.debug('InstantGameANMManager', `${text}${error instanceof Error ? error.message : String(error)}`);

/** The ads of instant games: one of each kind is kept ready. */
export class InstantGameANMManager extends BaseManager {
  preloadedInterstitial: HostAd | null = null;
  preloadedRewardedVideo: HostAd | null = null;
  interstitialLoaded = false;
  /** Buttons that offer a video can be pressed. */
  rewardedVideoLoaded = false;
  /** The player has logged out, and the next hub asks for videos of its own. */
  #hasEnded = false;

  override setGameCoreComplete() {
    void this.preloadInterstitialAdAsync();
    void this.preloadRewardedVideoAsync();
  }

  override logout() {
    super.logout();
    this.#hasEnded = true;
    unschedule(this);
  }

  async preloadInterstitialAdAsync() {
    if (!runtime.isInstantGame || this.interstitialLoaded) return;
    try {
      if (!FBInstant?.getSupportedAPIs().includes('getInterstitialAdAsync')) return;
      const placement = findInstantGame()?.interstitialPlacement ?? '';
      this.preloadedInterstitial = await FBInstant.getInterstitialAdAsync(placement);
      await this.preloadedInterstitial.loadAsync();
      this.interstitialLoaded = true;
    } catch (error) {
      log('Interstitial failed to preload:', error);
    }
  }

  async preloadRewardedVideoAsync() {
    if (!runtime.isInstantGame || this.rewardedVideoLoaded) return;
    try {
      if (!FBInstant?.getSupportedAPIs().includes('getRewardedVideoAsync')) return;
      const placement = findInstantGame()?.rewardedPlacement ?? '';
      this.preloadedRewardedVideo = await FBInstant.getRewardedVideoAsync(placement);
      await this.preloadedRewardedVideo.loadAsync();
      this.rewardedVideoLoaded = true;
      this.gameCore.uiMng.dispatch(Command.UI_CMD_INSTANTGAME_REWARDED_VIDEO_LOADED);
    } catch (error) {
      log('Rewarded video failed to preload:', error);
      if (!this.#hasEnded) scheduleOnce(this, () => void this.preloadRewardedVideoAsync(), PAUSE);
    }
  }

  /** An ad that could not be shown is tried again the next time. */
  async showInterstitialAd() {
    if (!runtime.isInstantGame) return;
    if (!this.interstitialLoaded || !this.preloadedInterstitial) return this.preloadInterstitialAdAsync();
    if (Math.random() > SHOW_CHANCE) return;
    this.gameCore.onPlayingAd();
    try {
      await this.preloadedInterstitial.showAsync();
      this.interstitialLoaded = false;
      void this.preloadInterstitialAdAsync();
    } catch (error) {
      log('Interstitial failed to show: ', error);
    }
    this.gameCore.onBackFromAd();
  }

  /** `done` hears whether the player has seen the whole video; without one that is ready it hears nothing. */
  async showRewardedVideo(done: (isWatched: boolean) => void) {
    const video = this.preloadedRewardedVideo;
    if (!runtime.isInstantGame || !this.rewardedVideoLoaded || !video) return;
    this.rewardedVideoLoaded = false;
    void this.preloadRewardedVideoAsync();
    this.gameCore.onPlayingAd();
    let isWatched = true;
    try {
      await video.showAsync();
    } catch (error) {
      isWatched = false;
      log('Rewarded video failed to show: ', error);
    }
    this.gameCore.onBackFromAd();
    done(isWatched);
  }
}
