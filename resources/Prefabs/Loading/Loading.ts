import { make } from '#engine/node';
import { prefab } from '#engine/prefab';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { Loading } from '#framework/ui/loading';
import { ProgressBar } from '#framework/widgets/progress';

const BAR = { width: 440, height: 34 };

export default prefab(Loading, (view) => {
  view.bar = make(ProgressBar);
  view.bar.bar = picture('kit/bar-large', BAR).node;
  // Its own length shows how far it is, so that it has round ends.
  view.bar.barMask = picture('kit/bar-gold-large', { ...BAR, x: -BAR.width / 2, anchorX: 0 }).node;
  view.bar.node.add(view.bar.bar, view.bar.barMask);
  return [
    (view.blackBg = dimmer()),
    (view.popupBg = popupWindow({
      width: 540,
      height: 190,
      title: text('Shuffling the cards...', 'title'),
      content: [view.bar, (view.progressLabel = text('', 'name'))],
    })),
  ];
});
