import { beforeAll, expect, it, vi } from 'vitest';
import { audio } from './audio';
import { page } from './page';

const seconds: Record<string, number> = { click: 0.1, win: 3, coins: 2 };

/** What plays, by the names of the files, with its volume. */
const playing = new Map<number, { name: string; volume: number }>();
const heard = () => Object.fromEntries([...playing.values()].map(({ name, volume }) => [name, volume]));

/** As the library does it: it tells a moment later that something plays. */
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
  await vi.waitFor(() => expect(heard()).toEqual({ fair: 0.5 }));
});

async function play(name: string) {
  const id = audio.play(name)!;
  await Promise.resolve();
  return id;
}

it('music makes room for a jingle, and a jingle for the next', async () => {
  await play('click');
  expect(heard()).toEqual({ fair: 0.5, click: 1 });
  const win = await play('win');
  expect(heard()).toEqual({ fair: 0.175, click: 1, win: 1 });
  const coins = await play('coins');
  expect(heard()).toMatchObject({ fair: 0.175, win: 0.35, coins: 1 });
  audio.stop(win);
  expect(heard().fair).toBe(0.175);
  audio.stop(coins);
  expect(heard()).toEqual({ fair: 0.5, click: 1 });
});

it('all effects end at once, and the music goes on as before', async () => {
  await play('win');
  audio.stopEffects();
  expect(heard()).toEqual({ fair: 0.5 });
});
