import type { RezUrideSceneAudio } from '#game/scene/RezUrideSceneAudio';
import type { GiftSound } from '#game/table/gifts/giftArrivals';
import type { LobbySceneAudio } from '#lobby/LobbySceneAudio';

type ClipName<A extends { clips: object; rareClips: object }> = keyof A['clips'] | keyof A['rareClips'];

/** Names of the sounds, grouped by where they are played. The games in `otherGames` add their own entry. */
export interface Sounds {
  lobby: ClipName<LobbySceneAudio>;
  table: ClipName<RezUrideSceneAudio>;
  gifts: GiftSound;
  results: `result_${'gin' | 'undercut'}${number}`;
}

export type SoundName = Sounds[keyof Sounds];
