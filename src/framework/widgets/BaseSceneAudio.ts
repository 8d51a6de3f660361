import { audio } from '#engine/audio';
import { Component } from '#engine/component';
import { loop } from '#engine/loop';

/** Music with the seconds between which it goes round. */
export interface Music {
  file: string;
  from: number;
  to: number;
}

/** Milliseconds in which the same sound is heard only once: a button clicks, and so does the window it closes. */
const AT_ONCE = 50;

/** The sounds of a scene by the names that the game asks for. A name that a scene lacks plays nothing there. */
export class BaseSceneAudio extends Component {
  static override readonly className: string = 'BaseSceneAudio';

  readonly clips: Record<string, string> = { popup: 'click' };
  /** Those that load only when they are first asked for: most players never hear them. */
  readonly rareClips: Record<string, string> = {};
  readonly music: Record<string, Music> = {};
  currentBgAudioID: number | null = null;
  currentAudioID: number | null = null;
  readonly #playedAt = new Map<string, number>();

  override onLoad() {
    audio.preload(Object.values(this.clips));
  }

  playBg(name: string, volume = 1): number | null {
    const music = this.music[name];
    if (!music) return null;
    return (this.currentBgAudioID = audio.playMusic(music.file, music, volume));
  }

  playEffect(name: string, isLoop = false, volume = 1, rate = 1): number | null {
    const clip = this.clips[name] ?? this.rareClips[name];
    const now = loop.now();
    if (!clip || Math.abs(now - (this.#playedAt.get(clip) ?? 0)) < AT_ONCE) return null;
    this.#playedAt.set(clip, now);
    return (this.currentAudioID = audio.play(clip, { repeat: isLoop, volume, rate }));
  }
}
