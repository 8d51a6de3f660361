import { runtime } from '#data/Config';
import { audio } from '#engine/audio';
import { scenes } from '#engine/scenes';
import { BaseManager } from '#framework/BaseManager';
import { callAndroid, callIOS } from '#framework/native/callNative';
import { LanguageData } from '#framework/util/LanguageData';
import { LocalStorage } from '#framework/util/LocalStorage';
import { BaseSceneAudio } from '#framework/widgets/BaseSceneAudio';
import type { SoundName } from './SoundName';

const { SOUND, MUSIC, VIBRATION, SORT, LANGUAGE } = LocalStorage.keys;

/** What the player has switched on, and what he hears and feels of it. */
export abstract class Preferences extends BaseManager {
  audioBgID: number | null = null;

  /** Begins the music that was asked for meanwhile. */
  #awaited: (() => void) | null = null;

  #sound = LocalStorage.isOn(SOUND);
  #music = LocalStorage.isOn(MUSIC);
  #vibration = LocalStorage.isOn(VIBRATION);
  #sort = LocalStorage.isOn(SORT);

  get sound() {
    return this.#sound;
  }
  set sound(isOn) {
    if (isOn === this.#sound) return;
    this.#sound = isOn;
    if (!isOn) audio.stopEffects();
    LocalStorage.saveLocalData(SOUND, isOn);
  }

  get music() {
    return this.#music;
  }
  set music(isOn) {
    if (isOn === this.#music) return;
    this.#music = isOn;
    LocalStorage.saveLocalData(MUSIC, isOn);
    if (isOn && this.gameCore.uiMng.isInLobby) this.playAudioBg('background');
    else this.stopAudioBg();
  }

  get vibration() {
    return this.#vibration;
  }
  set vibration(isOn) {
    this.#vibration = isOn;
    LocalStorage.saveLocalData(VIBRATION, isOn);
  }

  get sort() {
    return this.#sort;
  }
  set sort(isOn) {
    this.#sort = isOn;
    LocalStorage.saveLocalData(SORT, isOn);
  }

  protected readLanguage() {
    this.curLanguage = LocalStorage.getLocalData(LANGUAGE) ?? 'en';
  }

  /** A language that the game does not speak gives way to English. */
  get curLanguage(): string {
    return LanguageData.language;
  }
  set curLanguage(code) {
    LanguageData.init(code);
    LocalStorage.saveLocalData(LANGUAGE, LanguageData.language);
  }

  // Sound. Each scene has the sounds that belong to it.

  get #sceneAudio() {
    return this.isBackground ? null : (scenes.current?.getComponent(BaseSceneAudio) ?? null);
  }

  playAudioEffect(name: SoundName, loop = false, volume = 1, rate = 1): number | null {
    return this.#sound ? (this.#sceneAudio?.playEffect(name, loop, volume, rate) ?? null) : null;
  }

  stopAudioEffect(id: number | null) {
    if (id !== null) audio.stop(id);
  }

  /** What plays already goes on, whatever its name. Asked for while the player is away it waits for him. */
  playAudioBg(name: string, volume = 1): number | null {
    if (!this.#music) return null;
    if (this.isBackground) {
      this.#awaited = () => this.playAudioBg(name, volume);
      return null;
    }
    return (this.audioBgID ??= this.#sceneAudio?.playBg(name, volume) ?? null);
  }

  stopAudioBg() {
    this.#awaited = null;
    if (this.audioBgID !== null) audio.stop(this.audioBgID);
    this.audioBgID = null;
  }

  override onEnterBackground() {
    super.onEnterBackground();
    audio.pause();
  }

  override onEnterForeground() {
    super.onEnterForeground();
    audio.resume();
    this.#awaited?.();
    this.#awaited = null;
  }

  vibrate(milliseconds = 500) {
    if (this.isBackground || !this.#vibration) return;
    callAndroid('com/vornix/utils/DeviceUtil', 'vibrate', milliseconds);
    callIOS('DeviceUtil', 'vibrate');
    if (runtime.isBrowser && 'vibrate' in navigator) navigator.vibrate(milliseconds);
  }
}
