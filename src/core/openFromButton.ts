import type { UIInfoEntry } from '#data/UIInfo';
import { Component } from '#engine/component';
import type { Node } from '#engine/node';
import { IPopUp } from '#framework/ui/VXPopUpManager';
import type { GameCore } from './GameCore';

/** Beside a button that waits for its view. */
class Waiting extends Component {
  static override readonly className: string = 'Waiting';
}

const SCALE = 0.5;

/**
 * Opens a view that takes long to load. The tapped button shows that it comes, and the player may do something else
 * meanwhile: then it does not open over that.
 */
export function openFromButton(
  { uiMng }: GameCore,
  entry: UIInfoEntry,
  button: Node,
  open: () => void = () => uiMng.openUI(entry),
) {
  // A second tap only waits.
  if (button.getComponentsBelow(Waiting).length) return;
  const popups = IPopUp.getCurPopUpManager();
  const isReady = popups?.isReady(entry) ?? true;
  const indicator = isReady ? null : uiMng.showLoadingOnBtn(undefined, button, SCALE);
  if (!indicator) {
    open();
    return;
  }
  const waiting = indicator.addComponent(Waiting);
  uiMng.addListener('PreloadPopupCompleted', waiting, ({ name }: UIInfoEntry) => {
    if (name !== entry.name) return;
    indicator.destroy();
    if (!uiMng.hasPopupOpen()) open();
  });
  popups!.preloadPopUp(entry, true);
}
