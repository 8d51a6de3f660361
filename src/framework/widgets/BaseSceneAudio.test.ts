import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { audio } from '#engine/audio';
import { input } from '#engine/input';
import { loop } from '#engine/loop';
import { make } from '#engine/node';
import { BaseSceneAudio } from './BaseSceneAudio';

let now = 0;
/** Names of the sounds that were played, in order. */
let playedSounds: string[];

beforeEach(() => {
  playedSounds = [];
  vi.spyOn(loop, 'now').mockImplementation(() => now);
  vi.spyOn(audio, 'isJingle').mockImplementation((name) => name === 'win');
  vi.spyOn(audio, 'play').mockImplementation((name) => playedSounds.push(name) - 1);
  vi.spyOn(audio, 'stop').mockImplementation((id) => void (playedSounds[id] += ' stopped'));
});
afterEach(() => vi.restoreAllMocks());

function tap() {
  input.press(0, 0);
  input.release(0, 0);
}

/** Each case lists its steps: names of sounds to play, taps, and pauses in milliseconds. */
it.each<[string, (string | number)[], string[]]>([
  ['a tap and the window that it opens make only one click sound', ['tap', 'popup', 200, 'popup'], ['click']],
  [
    'a window that opens without a tap makes a click sound',
    ['tap', 'popup', 1200, 'popup'],
    ['click', 'click'],
  ],
  ['each of two quick taps makes a click sound', ['tap', 'popup', 120, 'tap', 'popup'], ['click', 'click']],
  [
    "a sound caused by a tap replaces the tap's click sound",
    ['tap', 'popup', 'draw'],
    ['click stopped', 'draw'],
  ],
  ['a window makes no click sound if another sound has just started', ['win', 'popup'], ['win']],
  [
    'a sound plays only once if it is requested twice at the same time',
    ['draw', 'draw', 60, 'draw'],
    ['draw', 'draw'],
  ],
  ['a jingle does not restart within a second', ['win', 600, 'win', 600, 'win'], ['win', 'win']],
  ['sounds still play after the clock has been set back', ['draw', -5000, 'draw'], ['draw', 'draw']],
  ['an unknown sound name plays nothing', ['unknown'], []],
])('%s', (_, steps, expected) => {
  const sounds = make(BaseSceneAudio);
  Object.assign(sounds.clips, { draw: 'draw', win: 'win' });
  for (const step of steps)
    if (typeof step === 'number') now += step;
    else if (step === 'tap') tap();
    else sounds.playEffect(step);
  expect(playedSounds).toEqual(expected);
});
