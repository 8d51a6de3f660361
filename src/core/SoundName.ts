import type { RezUrideSceneAudio } from '#game/scene/RezUrideSceneAudio';
import type { GiftSound } from '#game/table/gifts/arrivals';
import type { GameSceneAudio } from '#otherGames/table/view/GameSceneAudio';
import type { LobbySceneAudio } from '#lobby/LobbySceneAudio';

type Clips<A extends { clips: object; rareClips: object }> = keyof A['clips'] | keyof A['rareClips'];

/** Whatever some scene has a sound for. */
export type SoundName =
  | Clips<LobbySceneAudio>
  | Clips<RezUrideSceneAudio>
  | keyof GameSceneAudio['clips']
  | GiftSound
  | `result_${'gin' | 'undercut'}${number}`;
