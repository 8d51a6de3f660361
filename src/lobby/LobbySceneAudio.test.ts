import { expect, it } from 'vitest';
import { make } from '#engine/node';
import type { BaseSceneAudio } from '#framework/widgets/BaseSceneAudio';
import { RezUrideSceneAudio } from '#game/scene/RezUrideSceneAudio';
import files from '../../resources/Assets/Sounds/sounds.json';
import { LobbySceneAudio } from './LobbySceneAudio';

it('every sound of the lobby and the table has a file, and every file is used', () => {
  const scenes: BaseSceneAudio[] = [make(LobbySceneAudio), make(RezUrideSceneAudio)];
  const heard = scenes.flatMap(({ clips, rareClips, music }) => [
    ...Object.values({ ...clips, ...rareClips }),
    ...Object.values(music).map(({ file }) => file),
  ]);
  expect([...new Set(heard)].sort()).toEqual(Object.keys(files).sort());
});
