import { expect, it } from 'vitest';
import { make } from '#engine/node';
import type { BaseSceneAudio } from '#framework/widgets/BaseSceneAudio';
import { RezUrideSceneAudio } from '#game/scene/RezUrideSceneAudio';
import files from '../../resources/Assets/Sounds/sounds.json';
import { LobbySceneAudio } from './LobbySceneAudio';

it('every lobby and table sound has a file, and no sound file is unused', () => {
  const scenes: BaseSceneAudio[] = [make(LobbySceneAudio), make(RezUrideSceneAudio)];
  const usedFiles = scenes.flatMap(({ clips, rareClips, music }) => [
    ...Object.values({ ...clips, ...rareClips }),
    ...Object.values(music).map(({ file }) => file),
  ]);
  expect([...new Set(usedFiles)].sort()).toEqual(Object.keys(files).sort());
});
