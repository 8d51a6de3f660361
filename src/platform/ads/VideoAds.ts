import { runtime } from '#data/Config';
import { loop } from '#engine/loop';
import type { Node } from '#engine/node';
import { scenes } from '#engine/scenes';
import { scheduleOnce } from '#engine/schedule';
import { LogUtil } from '#framework/util/LogUtil';
import { native } from '#framework/native/native';

/** An ad that the game draws itself; `icon` and `cover` are addresses of pictures. */
interface NativeAd {
  readonly title: string;
  readonly body: string;
  readonly icon: string;
  readonly cover: string;
}

/** Hears whether the player has seen the ad to its end. */
type OnClose = (isWatched: boolean) => void;
type OnLoad = (value: unknown) => void;

const WEB_VIDEO_SECONDS = 1;

const sample: NativeAd = { title: 'Gin Rummy', body: 'Play a hand with your friends.', icon: '', cover: '' };

/**
 * Videos that pay the player, and ads that the game draws itself. The apps have their own code for them. Browsers
 * have none: there, each video counts as seen after a second.
 */
export class VideoAds {
  #onLoad: OnLoad | null = null;
  #onClose: OnClose | null = null;
  /** A page's video pays only in the scene that has asked for it. */
  #scene: Node | null = null;

  init() {
    const onLoad = (value: unknown) => this.#onLoad?.(value);
    native.AdsHelper?.initAdsProxy({
      onVideoAdLoaded: onLoad,
      onAdLoad: onLoad,
      onVideoAdClose: (value) => {
        loop.isPaused = false;
        this.#close(value);
      },
      onAdClose: (value) => this.#close(value),
    });
  }

  /** Forgets the callback first: one video is paid for once, however often its end is reported. */
  #close(value: unknown) {
    const onClose = this.#onClose;
    this.#onClose = null;
    onClose?.(Boolean(value));
  }

  /** Unused today. */
  setVideoAdLoadCb(onLoad: OnLoad | null) {
    this.#onLoad = onLoad;
  }

  /** Only the last one to ask hears of the end. The game stands still behind the apps' videos. */
  showVideoAd(onClose: OnClose) {
    // It would stand still for good.
    if (!this.isVideoAdLoad()) return onClose(false);
    this.#onClose = onClose;
    if (runtime.isBrowser) {
      this.#scene = scenes.current;
      scheduleOnce(this, this.#endWebVideo, WEB_VIDEO_SECONDS);
    } else {
      loop.isPaused = true;
      native.AdsHelper?.showVideoAd();
    }
  }

  #endWebVideo() {
    this.#close(this.#scene === scenes.current);
  }

  isVideoAdLoad(): boolean {
    return runtime.isBrowser || (native.AdsHelper?.isVideoAdLoaded() ?? false);
  }

  getAdJson(id: string): NativeAd | null {
    if (runtime.isBrowser) return sample;
    try {
      return JSON.parse(native.AdsHelper?.getAdJson(id) ?? '') as NativeAd;
    } catch {
      LogUtil.warn('IAds', 'No ad to draw');
      return null;
    }
  }

  /** The apps load such ads by themselves; this only says who wants to know. */
  loadAd(_id: string, onLoad: OnLoad | null = null) {
    if (!runtime.isBrowser) this.#onLoad = onLoad;
  }

  showAd(id: string, onClose: OnClose) {
    if (!native.AdsHelper) return;
    this.#onClose = onClose;
    native.AdsHelper.showAd(id);
  }

  closeAd(id: string) {
    native.AdsHelper?.closeAd(id);
  }

  /** Where a tap opens the ad, from the upper left corner in the space of the scene. */
  addClickArea(x: number, y: number, width: number, height: number) {
    native.AdsHelper?.addClickArea(x, y, width, height);
  }
}
