import { expect, it } from 'vitest';
import { make } from '#engine/node';
import files from '../../../../resources/Assets/Sounds/sounds.json';
import { GameSceneAudio } from './GameSceneAudio';

it('every sound of the three-card table has a file', () => {
  expect(Object.keys(files)).toEqual(expect.arrayContaining(Object.values(make(GameSceneAudio).clips)));
});
