import type { GameCore } from '#core/GameCore';
import { IAds } from './IAds';

/** Whether a rewarded video can be shown now. */
export const hasVideo = ({ instantGameANMMng: instantGameAds }: GameCore) =>
  instantGameAds ? instantGameAds.rewardedVideoLoaded : IAds.isVideoAdLoad();
