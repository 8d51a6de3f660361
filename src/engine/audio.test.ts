import { beforeAll, expect, it, vi } from 'vitest';
import { audio } from './audio';
import { page } from './page';

const seconds: Record<string, number> = { click: 0.1, win: 3, coins: 2 };

/** The sounds that are playing, by id. */
const playing = new Map<number, { name: string; volume: number }>();
const getVolumes = () => Object.fromEntries([...playing.values()].map(({ name, volume }) => [name, volume]));

/** Stands in for the sound library's class. Like the original, it calls `onplay` a moment after `play`. */
class Howl {
  readonly #name: string;
  constructor(readonly on: { src: string[]; onplay(id: number): void; onstop(id: number): void }) {
    this.#name = /(\w+)\.ogg/.exec(on.src[0]!)![1]!;
  }
  duration = () => seconds[this.#name] ?? 30;
  loop = () => this;
  rate = () => this;
  play() {
    const id = 1000 + playing.size;
    playing.set(id, { name: this.#name, volume: 1 });
    queueMicrotask(() => this.on.onplay(id));
    return id;
  }
  volume(...[volume, id]: [id: number] | [volume: number, id: number]) {
    if (id === undefined) return playing.get(volume)!.volume;
    playing.get(id)!.volume = volume;
    return this;
  }
  fade = (_: number, to: number, _time: number, id: number) => this.volume(to, id);
  stop(id: number) {
    playing.delete(id);
    this.on.onstop(id);
  }
}
vi.mock('howler', () => ({ Howl }));

beforeAll(async () => {
  audio.playMusic('fair', { from: 0, to: 9 }, 0.5);
  audio.preload([]);
  page.emit('drawn');
  await vi.waitFor(() => expect(getVolumes()).toEqual({ fair: 0.5 }));
});

async function play(name: string) {
  const id = audio.play(name)!;
  await Promise.resolve();
  return id;
}

it('a jingle lowers the volume of the music and of earlier jingles', async () => {
  await play('click');
  expect(getVolumes()).toEqual({ fair: 0.5, click: 1 });
  const win = await play('win');
  expect(getVolumes()).toEqual({ fair: 0.175, click: 1, win: 1 });
  const coins = await play('coins');
  expect(getVolumes()).toMatchObject({ fair: 0.175, win: 0.35, coins: 1 });
  audio.stop(win);
  expect(getVolumes().fair).toBe(0.175);
  audio.stop(coins);
  expect(getVolumes()).toEqual({ fair: 0.5, click: 1 });
});

it('stopEffects restores the volume of the music', async () => {
  await play('win');
  audio.stopEffects();
  expect(getVolumes()).toEqual({ fair: 0.5 });
});
