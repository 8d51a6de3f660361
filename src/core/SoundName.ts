import type { RezUrideSceneAudio } from '#game/scene/RezUrideSceneAudio';
import type { GiftSound } from '#game/table/gifts/arrivals';
import type { LobbySceneAudio } from '#lobby/LobbySceneAudio';

type Clips<A extends { clips: object; rareClips: object }> = keyof A['clips'] | keyof A['rareClips'];

/** What can be heard where. Scenes that may be taken out of the game add their own line. */
export interface Sounds {
  lobby: Clips<LobbySceneAudio>;
  table: Clips<RezUrideSceneAudio>;
  gifts: GiftSound;
  results: `result_${'gin' | 'undercut'}${number}`;
}

/** Whatever some scene has a sound for. */
export type SoundName = Sounds[keyof Sounds];
