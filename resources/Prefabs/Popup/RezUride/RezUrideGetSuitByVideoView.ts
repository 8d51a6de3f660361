import { offerVideo } from '#core/VideoOffer';
import { prefab } from '#engine/prefab';
import { button } from '#framework/pieces/buttons';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { RezUrideGetSuitByVideoView } from '#store/videos/RezUrideGetSuitByVideoView';

export const pictures = ['lobby', 'outfits'];

const CARD = { width: 228, height: 180 };
const COLORS = ['blue', 'violet', 'gold'];

export default prefab(RezUrideGetSuitByVideoView, (view) => {
  view.pictures = COLORS.map(() => picture('outfit/scene-1', { scale: 1.35 }));
  const watch = button('green', 'GET NOW', {}, () => view.video.play());
  view.popupBg = popupWindow({
    width: 790,
    height: 440,
    title: text('FREE SUIT', 'title'),
    content: [
      text('Watch Video to randomly get one of the three rewards.', 'body', { y: 102 }),
      ...view.pictures.map((suit, index) =>
        picture(
          `kit/tile-${COLORS[index]}`,
          { x: (index - 1) * (CARD.width + 14), y: -24, ...CARD },
          picture('lobby/light-large', { width: CARD.width - 6, height: CARD.height - 4 }),
          suit,
        ),
      ),
    ],
    buttons: [watch],
    onClose: () => view.closeUI(),
  });
  view.video = offerVideo(view.popupBg, watch, () => view.onVideoSeen());
  return [(view.blackBg = dimmer()), view.popupBg];
});
