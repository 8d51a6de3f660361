import { offerVideo } from '#core/VideoOffer';
import { GIN_RUMMY_OFFLINE_CONFIG } from '#data/VornixConfig';
import type { Node } from '#engine/node';
import { button, type TextButton } from '#framework/pieces/buttons';
import { inColumn } from '#framework/pieces/inLine';
import { hasTokenVideo, RezUrideTokenVideoItem } from '#store/tokens/RezUrideTokenVideoItem';

const { FREE_BONUS, VIDEO_BONUS } = GIN_RUMMY_OFFLINE_CONFIG;

/** The gift of the day and the video, one below the other; `row` says how each of them looks. */
export function freeTokens(
  gap: number,
  row: (caption: string, tokens: number, take: TextButton) => Node,
  ...more: Node[]
): RezUrideTokenVideoItem {
  const take = button('green', 'FREE', { width: 150 }, () => item.onBtnFreeBonusClicked());
  const watch = button('blue', 'Watch Ads', { width: 150 }, () => item.onBtnAdBonusClicked());
  const freeBonus = row('Gift of the day', FREE_BONUS, take);
  const panel = row('For a video', VIDEO_BONUS, watch);
  const node = inColumn({ gap }, freeBonus, panel, ...more);
  const video = offerVideo(node, watch, () => item.onVideoSeen(), panel);
  video.isThere = hasTokenVideo;
  const item: RezUrideTokenVideoItem = Object.assign(node.addComponent(RezUrideTokenVideoItem), {
    freeBonus,
    video,
  });
  return item;
}
