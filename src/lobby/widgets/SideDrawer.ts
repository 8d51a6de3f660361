import type { Node } from '#engine/node';
import { scheduleOnce } from '#engine/schedule';
import { EdgePanels } from '#framework/ui/EdgePanels';
import { BaseComponent } from '#framework/ui/RootComponent';

const SLIDE_SECONDS = 0.2;

/** A panel that slides in from the left over the view that contains it. */
export abstract class SideDrawer extends BaseComponent {
  static override readonly className: string = 'SideDrawer';

  panel!: Node;
  #edgePanels!: EdgePanels;
  #isClosing = false;

  override onLoad() {
    this.#edgePanels = new EdgePanels({ left: [this.panel] });
    super.onLoad();
  }

  protected slideIn(delaySeconds = 0) {
    this.#edgePanels.hide();
    this.#edgePanels.slideIn(SLIDE_SECONDS, delaySeconds);
    this.#playSlideSound();
  }

  protected slideOut() {
    if (this.#isClosing) return;
    this.#isClosing = true;
    this.#edgePanels.slideOut(SLIDE_SECONDS);
    this.#playSlideSound();
    scheduleOnce(this, this.#hide, SLIDE_SECONDS);
  }

  #hide() {
    this.#isClosing = false;
    this.node.active = false;
  }

  #playSlideSound() {
    this.gameCore.gameMng.playAudioEffect('lobbypopup');
  }
}
