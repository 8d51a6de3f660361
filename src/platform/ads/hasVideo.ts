import type { GameCore } from '#core/GameCore';
import { IAds } from './IAds';

/** Whether one can be shown now that pays the player. */
export const hasVideo = ({ instantGameANMMng: host }: GameCore) =>
  host ? host.rewardedVideoLoaded : IAds.isVideoAdLoad();
