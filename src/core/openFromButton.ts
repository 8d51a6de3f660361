import type { UIInfoEntry } from '#data/UIInfo';
import { Component } from '#engine/component';
import type { Node } from '#engine/node';
import { IPopUp } from '#framework/ui/VXPopUpManager';
import type { GameCore } from './GameCore';

/** Marks a button's loading indicator while the button is waiting for its view. */
class PendingViewMarker extends Component {
  static override readonly className: string = 'Waiting';
}

const INDICATOR_SCALE = 0.5;

/**
 * Opens a view that takes a long time to load. The tapped button shows a loading indicator in the meantime. If another
 * popup has opened by the time the view is ready, the view does not open.
 */
export function openFromButton(
  { uiMng }: GameCore,
  entry: UIInfoEntry,
  button: Node,
  openView: () => void = () => uiMng.openUI(entry),
) {
  // The view is already loading.
  if (button.getComponentsBelow(PendingViewMarker).length) return;
  const popupManager = IPopUp.getCurPopUpManager();
  const isCached = popupManager?.isPrefabCached(entry) ?? true;
  const indicator = isCached ? null : uiMng.showLoadingOnBtn(undefined, button, INDICATOR_SCALE);
  if (!indicator) {
    openView();
    return;
  }
  const marker = indicator.addComponent(PendingViewMarker);
  // Some popups, such as friend requests, do not cover the button and can already be open.
  const previousPopupCount = uiMng.openedPopupCount;
  uiMng.addListener('PreloadPopupCompleted', marker, ({ name }: UIInfoEntry) => {
    if (name !== entry.name) return;
    indicator.destroy();
    if (uiMng.openedPopupCount <= previousPopupCount) openView();
  });
  popupManager!.preloadPopUp(entry, true);
}
