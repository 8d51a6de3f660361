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

let library: typeof howler | null = null;

/** Nothing is heard before the first tap, so the library comes after the first picture. */
async function load(names: readonly string[]) {
  try {
    library ??= await import('howler');
  } catch (error) {
    page.isIncomplete = true;
    report.problem('The library for sounds has not come', error);
  }
  if (!library || !mayPlay()) return;
  // Many at once would hold up the frame.
  names.forEach((name, i) => setTimeout(() => find(name), i * PRELOAD_PAUSE));
}

const sounds = new Map<string, howler.Howl>();
const playing = new Map<number, howler.Howl>();

function find(name: string, loop?: Loop) {
  let sound = sounds.get(name);
  if (!sound && library) {
    sound = new library.Howl({
      src: [`Sounds/${name}.ogg`, `Sounds/${name}.m4a`],
      ...(loop && { sprite: { loop: [loop.from * 1000, (loop.to - loop.from) * 1000, true] } }),
      onloaderror: () => {
        report.problem(`Missing sound: ${name}`);
        // Next time it may come.
        sounds.delete(name);
      },
    });
    sounds.set(name, sound);
  }
  return sound;
}

/** Browsers allow no sound before the first tap. Music waits for it; an effect that came before is past. */
const mayPlay = () => navigator.userActivation?.hasBeenActive ?? true;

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
    sound.loop(repeat, id).volume(volume, id).rate(rate, id);
    return keep(id, sound);
  },

  /** Music that goes round between two places of its file. */
  playMusic(name: string, loop: Loop, volume = 1): number | null {
    const sound = find(name, loop);
    if (!sound) return null;
    const id = sound.play('loop');
    sound.volume(volume, id);
    return keep(id, sound);
  },

  stop(id: number) {
    playing.get(id)?.stop(id);
    playing.delete(id);
  },

  pause(id: number) {
    playing.get(id)?.pause(id);
  },

  resume(id: number) {
    const sound = playing.get(id);
    if (sound && !sound.playing(id)) sound.play(id);
  },
};

function keep(id: number, sound: howler.Howl) {
  playing.set(id, sound);
  sound.once('end', () => sound.loop(id) || playing.delete(id), id);
  return id;
}

page.on('hide', () => void library?.Howler.ctx?.suspend());
page.on('show', () => void library?.Howler.ctx?.resume());
