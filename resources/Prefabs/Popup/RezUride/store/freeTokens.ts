import { offerVideo } from '#core/VideoOffer';
import { GIN_RUMMY_OFFLINE_CONFIG } from '#data/VornixConfig';
import type { Node } from '#engine/node';
import { button, type TextButton } from '#framework/pieces/buttons';
import { canWatchTokenVideo, RezUrideTokenVideoItem } from '#store/tokens/RezUrideTokenVideoItem';

const { FREE_BONUS, VIDEO_BONUS } = GIN_RUMMY_OFFLINE_CONFIG;

/**
 * Creates the two offers for free tokens: the daily gift and a video. `createOffer` creates the layout for one offer,
 * and `arrangeOffers` combines both.
 */
export function freeTokens(
  createOffer: (tokens: number, claimButton: TextButton) => Node,
  arrangeOffers: (...offers: Node[]) => Node,
): RezUrideTokenVideoItem {
  const claimButton = button('green', 'FREE', { width: 150 }, () => item.onBtnFreeBonusClicked());
  const watchButton = button('blue', 'Watch Ads', { width: 150 }, () => item.onBtnAdBonusClicked());
  const freeBonus = createOffer(FREE_BONUS, claimButton);
  const videoBonus = createOffer(VIDEO_BONUS, watchButton);
  const node = arrangeOffers(freeBonus, videoBonus);
  const video = offerVideo(node, watchButton, () => item.onVideoSeen(), videoBonus);
  video.isAvailable = canWatchTokenVideo;
  const item = node.addComponent(RezUrideTokenVideoItem);
  item.freeBonus = freeBonus;
  item.video = video;
  return item;
}
