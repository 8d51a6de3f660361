import type { GameCore } from '#core/GameCore';
import { IAds } from './IAds';

/** Whether a rewarded video can be shown now. */
export const hasVideo = ({ instantGameANMMng: host }: GameCore) =>
  host ? host.rewardedVideoLoaded : IAds.isVideoAdLoad();
