import { expect, it } from 'vitest';
import { make } from '#engine/node';
import files from '../../../../resources/Assets/Sounds/sounds.json';
import { GameSceneAudio } from './GameSceneAudio';

it('each name has its file', () => {
  expect(Object.keys(files)).toEqual(expect.arrayContaining(Object.values(make(GameSceneAudio).clips)));
});
