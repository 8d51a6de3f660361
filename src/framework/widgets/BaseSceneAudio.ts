import { audio } from '#engine/audio';
import { Component } from '#engine/component';

/** Music with the seconds between which it goes round. */
export interface Music {
  file: string;
  from: number;
  to: number;
}

/** The sounds of a scene by the names that the game asks for. A name that a scene lacks plays nothing there. */
export class BaseSceneAudio extends Component {
  static override readonly className: string = 'BaseSceneAudio';

  readonly clips: Record<string, string> = { popup: 'click' };
  readonly music: Record<string, Music> = {};
  currentBgAudioID: number | null = null;
  currentAudioID: number | null = null;

  playBg(name: string, volume = 1): number | null {
    const music = this.music[name];
    if (!music) return null;
    return (this.currentBgAudioID = audio.playMusic(music.file, music, volume));
  }

  playEffect(name: string, loop = false, volume = 1): number | null {
    const clip = this.clips[name];
    if (!clip) return null;
    return (this.currentAudioID = audio.play(clip, { repeat: loop, volume }));
  }
}
