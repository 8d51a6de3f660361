import type * as howler from 'howler';
import { page } from './page';
import { report } from './report';

interface LoopRange {
  /** Start and end of the repeated part, in seconds from the start of the file. */
  from: number;
  to: number;
}

/** Milliseconds between two sounds that are loaded in advance. */
const PRELOAD_PAUSE = 30;

/**
 * Sounds of at least this many seconds are jingles or voices. Music and earlier jingles get quieter when one starts.
 */
const MIN_JINGLE_SECONDS = 1;
/** Volume factor for sounds in the background of a jingle, and the milliseconds to fade down to it and back. */
const BACKGROUND_VOLUME = 0.35;
const [FADE_DOWN_TIME, FADE_UP_TIME] = [150, 600];

/** The id of the music. Only one piece plays at a time, and the sound library's own ids start at 1000. */
const MUSIC_ID = 0;

let library: typeof howler | null = null;
const sounds = new Map<string, howler.Howl>();
const effects = new Map<number, howler.Howl>();
/** Effects that have started to play and are long enough to be a jingle, by id. */
const jingles = new Map<number, howler.Howl>();
let music: { name: string; loop: LoopRange; volume: number; id: number | null } | null = null;

/**
 * Loads the sound library, and the given sounds if the browser already allows sound. Runs only after a frame was drawn,
 * because nothing can be heard before the first tap anyway.
 */
async function loadSounds(names: readonly string[]) {
  try {
    library ??= await import('howler');
    // This pool is only for browsers without Web Audio, which no longer exist. Filling it would delay the first tap.
    library.Howler.html5PoolSize = 0;
  } catch (error) {
    page.hasMissingCode = true;
    report.problem('The library for sounds has not come', error);
  }
  beginMusic();
  if (!library || !canPlay()) return;
  // Loading many sounds at once would delay the frame.
  names.forEach((name, i) => setTimeout(() => getSound(name), i * PRELOAD_PAUSE));
}

function getSound(name: string, loop?: LoopRange) {
  const known = sounds.get(name);
  if (known || !library) return known;
  const sound: howler.Howl = new library.Howl({
    src: [`Sounds/${name}.ogg`, `Sounds/${name}.m4a`],
    ...(loop && { sprite: { loop: [loop.from * 1000, (loop.to - loop.from) * 1000, true] } }),
    onplay: (id) => effects.has(id) && sound.duration() >= MIN_JINGLE_SECONDS && startJingle(id, sound),
    onend: (id) => sound.loop(id) || onSoundEnd(id),
    onstop: onSoundEnd,
    onloaderror: () => {
      report.problem(`Missing sound: ${name}`);
      // The sound may load at the next attempt.
      sounds.delete(name);
    },
  });
  sounds.set(name, sound);
  return sound;
}

/**
 * Whether the browser allows sound, which it does after the first tap. Music waits for that tap, but earlier effects
 * are skipped.
 */
const canPlay = () => navigator.userActivation?.hasBeenActive ?? true;

function startJingle(id: number, sound: howler.Howl) {
  for (const [other, playing] of jingles) {
    const volume = Number(playing.volume(other));
    playing.fade(volume, volume * BACKGROUND_VOLUME, FADE_DOWN_TIME, other);
  }
  jingles.set(id, sound);
  if (jingles.size === 1) fadeMusic(1, BACKGROUND_VOLUME, FADE_DOWN_TIME);
}

function onSoundEnd(id: number) {
  effects.delete(id);
  if (jingles.delete(id) && !jingles.size) fadeMusic(BACKGROUND_VOLUME, 1, FADE_UP_TIME);
}

function fadeMusic(from: number, to: number, milliseconds: number) {
  if (!music || music.id === null) return;
  const { name, volume, id } = music;
  sounds.get(name)?.fade(volume * from, volume * to, milliseconds, id);
}

function beginMusic() {
  if (!music || music.id !== null) return;
  const sound = getSound(music.name, music.loop);
  if (!sound) return;
  music.id = sound.play('loop');
  sound.volume(music.volume * (jingles.size ? BACKGROUND_VOLUME : 1), music.id);
}

/** Plays sounds and music. Names are those of the files, without extension. */
export const audio = {
  /** Loads sounds in advance. Any other sound is loaded at its first use, and is late then. */
  preload(names: readonly string[]) {
    page.once('drawn', () => void loadSounds(names));
  },

  /**
   * Plays a sound. Returns an id for `stop`, or null if no sound can play yet. The same sound can overlap itself. A
   * higher `rate` plays it faster and at a higher pitch.
   */
  play(name: string, { repeat = false, volume = 1, rate = 1 } = {}): number | null {
    if (!canPlay()) return null;
    const sound = getSound(name);
    if (!sound) return null;
    const id = sound.play();
    effects.set(id, sound);
    sound.loop(repeat, id).volume(volume, id).rate(rate, id);
    return id;
  },

  isJingle: (name: string) => (sounds.get(name)?.duration() ?? 0) >= MIN_JINGLE_SECONDS,

  /** Plays music in place of the current one, and repeats the part of the file that `loop` describes. */
  playMusic(name: string, loop: LoopRange, volume = 1): number {
    audio.stop(MUSIC_ID);
    music = { name, loop, volume, id: null };
    beginMusic();
    return MUSIC_ID;
  },

  stop(id: number) {
    if (id !== MUSIC_ID) effects.get(id)?.stop(id);
    else if (music) {
      if (music.id !== null) sounds.get(music.name)?.stop(music.id);
      music = null;
    }
  },

  stopEffects() {
    for (const id of [...effects.keys()]) audio.stop(id);
  },

  /** Silences everything while the player is away. After `resume`, the music continues. */
  pause: () => void library?.Howler.ctx?.suspend(),
  resume: () => void library?.Howler.ctx?.resume(),
};
