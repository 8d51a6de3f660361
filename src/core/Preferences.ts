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

/** The player's settings for sound, music, vibration, card sorting and language. Also plays sounds and music. */
export abstract class Preferences extends BaseManager {
  audioBgID: number | null = null;

  /** Starts the music that was requested while the game was in the background. */
  #startDelayedMusic: (() => void) | null = null;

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

  protected restoreLanguage() {
    this.curLanguage = LocalStorage.getLocalData(LANGUAGE) ?? 'en';
  }

  /** The language code, such as "en". Setting an unsupported language selects English. */
  get curLanguage(): string {
    return LanguageData.language;
  }
  set curLanguage(code) {
    LanguageData.init(code);
    LocalStorage.saveLocalData(LANGUAGE, LanguageData.language);
  }

  // Sounds and music. Each scene has its own set of sounds

  get #sceneAudio() {
    return this.isBackground ? null : (scenes.current?.getComponent(BaseSceneAudio) ?? null);
  }

  playAudioEffect(name: SoundName, loop = false, volume = 1, playbackRate = 1): number | null {
    return this.#sound ? (this.#sceneAudio?.playEffect(name, loop, volume, playbackRate) ?? null) : null;
  }

  stopAudioEffect(id: number | null) {
    if (id !== null) audio.stop(id);
  }

  /**
   * Starts background music, unless music is already playing. If the game is hidden, the music starts when the player
   * returns.
   */
  playAudioBg(musicName: string, volume = 1): number | null {
    if (!this.#music) return null;
    if (this.isBackground) {
      this.#startDelayedMusic = () => this.playAudioBg(musicName, volume);
      return null;
    }
    return (this.audioBgID ??= this.#sceneAudio?.playBg(musicName, volume) ?? null);
  }

  stopAudioBg() {
    this.#startDelayedMusic = null;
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
    this.#startDelayedMusic?.();
    this.#startDelayedMusic = null;
  }

  vibrate(milliseconds = 500) {
    if (this.isBackground || !this.#vibration) return;
    callAndroid('com/vornix/utils/DeviceUtil', 'vibrate', milliseconds);
    callIOS('DeviceUtil', 'vibrate');
    if (runtime.isBrowser && 'vibrate' in navigator) navigator.vibrate(milliseconds);
  }
}
