import type * as howler from 'howler';
import { page } from './page';
import { report } from './report';

interface Loop {
  /** Seconds in the file between which the music goes round. */
  from: number;
  to: number;
}

/** Milliseconds between two sounds that load ahead. */
const PRELOAD_PAUSE = 30;

/** Seconds from which on a sound is a jingle or a voice: what plays already makes room for it. */
const LONG = 1;
/** The share of itself that is left of what makes room, and the milliseconds in which it goes and returns. */
const BEHIND = 0.35;
const [GO, RETURN] = [150, 600];

/** There is one music at a time. The library counts sounds from 1000 on. */
const MUSIC = 0;

let library: typeof howler | null = null;
const sounds = new Map<string, howler.Howl>();
const effects = new Map<number, howler.Howl>();
/** Those of the effects that are heard by now and are long. */
const jingles = new Map<number, howler.Howl>();
let music: { name: string; loop: Loop; volume: number; id: number | null } | null = null;

/** Nothing is heard before the first tap, so the library comes after the first picture. */
async function load(names: readonly string[]) {
  try {
    library ??= await import('howler');
    // For browsers without Web Audio, of which there are none left. The first tap would wait for them.
    library.Howler.html5PoolSize = 0;
  } catch (error) {
    page.hasMissingCode = true;
    report.problem('The library for sounds has not come', error);
  }
  beginMusic();
  if (!library || !mayPlay()) return;
  // Many at once would hold up the frame.
  names.forEach((name, i) => setTimeout(() => find(name), i * PRELOAD_PAUSE));
}

function find(name: string, loop?: Loop) {
  const known = sounds.get(name);
  if (known || !library) return known;
  const sound: howler.Howl = new library.Howl({
    src: [`Sounds/${name}.ogg`, `Sounds/${name}.m4a`],
    ...(loop && { sprite: { loop: [loop.from * 1000, (loop.to - loop.from) * 1000, true] } }),
    onplay: (id) => effects.has(id) && sound.duration() >= LONG && comeForward(id, sound),
    onend: (id) => sound.loop(id) || forget(id),
    onstop: forget,
    onloaderror: () => {
      report.problem(`Missing sound: ${name}`);
      // Next time it may come.
      sounds.delete(name);
    },
  });
  sounds.set(name, sound);
  return sound;
}

/** Browsers allow no sound before the first tap. Music waits for it; an effect that came before is past. */
const mayPlay = () => navigator.userActivation?.hasBeenActive ?? true;

function comeForward(id: number, sound: howler.Howl) {
  for (const [other, playing] of jingles) {
    const volume = Number(playing.volume(other));
    playing.fade(volume, volume * BEHIND, GO, other);
  }
  jingles.set(id, sound);
  if (jingles.size === 1) fadeMusic(1, BEHIND, GO);
}

function forget(id: number) {
  effects.delete(id);
  if (jingles.delete(id) && !jingles.size) fadeMusic(BEHIND, 1, RETURN);
}

function fadeMusic(from: number, to: number, milliseconds: number) {
  if (!music || music.id === null) return;
  const { name, volume, id } = music;
  sounds.get(name)?.fade(volume * from, volume * to, milliseconds, id);
}

function beginMusic() {
  if (!music || music.id !== null) return;
  const sound = find(music.name, music.loop);
  if (!sound) return;
  music.id = sound.play('loop');
  sound.volume(music.volume * (jingles.size ? BEHIND : 1), music.id);
}

/** Sounds by the name of their file. */
export const audio = {
  /** A sound that loads only when it is asked for comes late. */
  preload(names: readonly string[]) {
    page.once('drawn', () => void load(names));
  },

  /** Answers an id to stop it by. The same sound may overlap itself; played faster it is higher. */
  play(name: string, { repeat = false, volume = 1, rate = 1 } = {}): number | null {
    if (!mayPlay()) return null;
    const sound = find(name);
    if (!sound) return null;
    const id = sound.play();
    effects.set(id, sound);
    sound.loop(repeat, id).volume(volume, id).rate(rate, id);
    return id;
  },

  isLong: (name: string) => (sounds.get(name)?.duration() ?? 0) >= LONG,

  /** Music that goes round between two places of its file, in place of what played before. */
  playMusic(name: string, loop: Loop, volume = 1): number {
    audio.stop(MUSIC);
    music = { name, loop, volume, id: null };
    beginMusic();
    return MUSIC;
  },

  stop(id: number) {
    if (id !== MUSIC) effects.get(id)?.stop(id);
    else if (music) {
      if (music.id !== null) sounds.get(music.name)?.stop(music.id);
      music = null;
    }
  },

  stopEffects() {
    for (const id of [...effects.keys()]) audio.stop(id);
  },

  /** Nothing is heard while the player is away; then the music goes on. */
  pause: () => void library?.Howler.ctx?.suspend(),
  resume: () => void library?.Howler.ctx?.resume(),
};
