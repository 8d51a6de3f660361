import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { audio } from '#engine/audio';
import { input } from '#engine/input';
import { loop } from '#engine/loop';
import { make } from '#engine/node';
import { BaseSceneAudio } from './BaseSceneAudio';

let now = 0;
/** What was heard, in its order. */
let heard: string[];

beforeEach(() => {
  heard = [];
  vi.spyOn(loop, 'now').mockImplementation(() => now);
  vi.spyOn(audio, 'isLong').mockImplementation((name) => name === 'win');
  vi.spyOn(audio, 'play').mockImplementation((name) => heard.push(name) - 1);
  vi.spyOn(audio, 'stop').mockImplementation((id) => void (heard[id] += ' stopped'));
});
afterEach(() => vi.restoreAllMocks());

function tap() {
  input.press(0, 0);
  input.release(0, 0);
}

/** Names to play, taps, and milliseconds between them. */
it.each<[string, (string | number)[], string[]]>([
  ['a tap clicks once with the window that it opens', ['tap', 'popup', 200, 'popup'], ['click']],
  ['a window that comes by itself is heard', ['tap', 'popup', 1200, 'popup'], ['click', 'click']],
  ['quick taps click each', ['tap', 'popup', 120, 'tap', 'popup'], ['click', 'click']],
  ['what a tap sets off takes the place of its click', ['tap', 'popup', 'draw'], ['click stopped', 'draw']],
  ['a window that brings a sound is silent itself', ['win', 'popup'], ['win']],
  ['two that ask at once are heard once', ['draw', 'draw', 60, 'draw'], ['draw', 'draw']],
  ['a jingle does not begin over itself', ['win', 600, 'win', 600, 'win'], ['win', 'win']],
  ['a clock that was set back silences nothing', ['draw', -5000, 'draw'], ['draw', 'draw']],
  ['a name without a sound plays nothing', ['unknown'], []],
])('%s', (_, steps, expected) => {
  const sounds = make(BaseSceneAudio);
  Object.assign(sounds.clips, { draw: 'draw', win: 'win' });
  for (const step of steps)
    if (typeof step === 'number') now += step;
    else if (step === 'tap') tap();
    else sounds.playEffect(step);
  expect(heard).toEqual(expected);
});
