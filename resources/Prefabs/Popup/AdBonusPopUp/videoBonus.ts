import { offerVideo } from '#core/VideoOffer';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import { button } from '#framework/pieces/buttons';
import type { Currency } from '#framework/pieces/money';
import { text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { sign } from '#game/popups/message';
import type { VideoPopUp } from '#store/videos/VideoPopUp';

interface Parts {
  currency: Currency;
  /** What it brings. */
  amount: Label;
  line: string;
  /** On the button. */
  word: string;
}

export const amountOf = (amount = '') => text(amount, 'bigNumber', { x: -100, y: 34, align: 'left' });

/** A small window with a video to watch, and what that brings. */
export function videoBonus(view: VideoPopUp, { currency, amount, line, word }: Parts): Node[] {
  const watch = button('green', word, {}, () => view.video.play());
  view.popupBg = popupWindow({
    width: 540,
    height: 350,
    title: text('VIDEO BONUS', 'title'),
    content: [
      sign(`icon/${currency}`),
      amount,
      text(line, 'body', { x: -100, y: -26, wrap: 330, align: 'left' }),
    ],
    buttons: [watch],
    onClose: () => view.closeUI(),
  });
  view.video = offerVideo(view.popupBg, watch, () => view.onVideoSeen());
  return [(view.blackBg = dimmer()), view.popupBg];
}
