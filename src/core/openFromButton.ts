import type { UIInfoEntry } from '#data/UIInfo';
import { Component } from '#engine/component';
import type { Node } from '#engine/node';
import { IPopUp } from '#framework/ui/VXPopUpManager';
import type { GameCore } from './GameCore';

/** Marks the loading indicator of a button that waits for its view. */
class PendingViewMarker extends Component {
  static override readonly className: string = 'Waiting';
}

const INDICATOR_SCALE = 0.5;

/**
 * Opens a view that takes long to load. Meanwhile the tapped button shows a loading indicator. If another popup is open
 * when the view is ready, the view does not open.
 */
export function openFromButton(
  { uiMng }: GameCore,
  entry: UIInfoEntry,
  button: Node,
  open: () => void = () => uiMng.openUI(entry),
) {
  // The view is already loading.
  if (button.getComponentsBelow(PendingViewMarker).length) return;
  const popups = IPopUp.getCurPopUpManager();
  const isReady = popups?.isPrefabCached(entry) ?? true;
  const indicator = isReady ? null : uiMng.showLoadingOnBtn(undefined, button, INDICATOR_SCALE);
  if (!indicator) {
    open();
    return;
  }
  const waiting = indicator.addComponent(PendingViewMarker);
  uiMng.addListener('PreloadPopupCompleted', waiting, ({ name }: UIInfoEntry) => {
    if (name !== entry.name) return;
    indicator.destroy();
    if (!uiMng.hasPopupOpen()) open();
  });
  popups!.preloadPopUp(entry, true);
}
