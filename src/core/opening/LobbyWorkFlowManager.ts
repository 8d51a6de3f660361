import type { UIInfoEntry } from '#data/UIInfo';
import { input } from '#engine/input';
import { BaseManager } from '#framework/BaseManager';
import type { BaseUI, FlowItem } from '#framework/ui/BaseUI';
import { IPopUp, type VXPopUpManager } from '#framework/ui/VXPopUpManager';
import { LogUtil } from '#framework/util/LogUtil';
import type { GameCore, LobbyWorkFlowManager as Offered, QueuedPopup } from '../GameCore';

/** Of entries that name no place of their own. */
const FIRST = 1;
/** Of a popup that is open: what is more urgent comes right after it, all else waits its turn. */
const OPEN = 10;
/** Seconds that a player takes to see that a popup has come between him and the lobby. */
const SURPRISE = 0.35;

interface Flow {
  flowName: string;
  sortOrder: number;
  flowCompleted: boolean;
  /** Runs each frame while it is the first. */
  update(): void;
}

class HandlerFlow implements Flow {
  flowCompleted = false;

  constructor(
    public flowName: string,
    public sortOrder: number,
    private readonly run: () => void,
  ) {}

  update() {
    this.flowCompleted = true;
    this.run();
  }
}

/** A popup that is told what it was queued for. */
type Queueable = BaseUI & { initFromFlow?(args: unknown): void };

class PopupFlow implements Flow, FlowItem, QueuedPopup {
  flowName: string;
  sortOrder: number;
  flowCompleted = false;
  isOpened = false;
  args: unknown = null;
  /** Where it is made ready: another scene begins anew. */
  #popups: VXPopUpManager | null = null;
  /** Or it could not be loaded, which opening it tells. */
  #isReady = false;

  constructor(
    private readonly gameCore: GameCore,
    readonly entry: UIInfoEntry,
  ) {
    this.flowName = entry.name;
    this.sortOrder = entry.pushOrder || FIRST;
  }

  /** The lobby is the player's own until the popup is ready. What he opens meanwhile comes first. */
  update() {
    if (this.isOpened || this.gameCore.uiMng.hasPopupOpen()) return;
    const popups = IPopUp.getCurPopUpManager();
    if (popups && popups !== this.#popups) this.#prepare(popups);
    if (this.#isReady || !popups) this.#open();
  }

  #prepare(popups: VXPopUpManager) {
    this.stop();
    this.#popups = popups;
    this.gameCore.uiMng.addListener('PreloadPopupCompleted', this, ({ name }: UIInfoEntry) => {
      this.#isReady ||= name === this.entry.name;
    });
    popups.preloadPopUp(this.entry, true);
  }

  /** Nothing opens any more by itself. */
  stop() {
    this.gameCore.uiMng.removeListenerWithTarget(this);
    this.#popups = null;
    this.#isReady = false;
  }

  #open() {
    this.stop();
    this.isOpened = true;
    // A tap that is on its way was meant for the lobby.
    input.rest(SURPRISE);
    const holder = this.gameCore.uiMng.openUI(this.entry);
    if (!holder) {
      LogUtil.info('LobbyWorkFlowManager', `It does not open: ${this.entry.name}`);
      this.onCloseView();
      return;
    }
    this.sortOrder = OPEN;
    holder.onFailure = () => this.onCloseView();
    holder.then((view: Queueable) => {
      view.flowItem = this;
      if (this.args) view.initFromFlow?.(this.args);
    });
  }

  /** Called by the popup, or by whatever that has handed its place on to. */
  onCloseView() {
    this.flowCompleted = true;
  }
}

/**
 * What opens in the lobby without being asked for, one after the other and in a fixed order. Anybody may add to it at
 * any time, also at the table; only the lobby lets it go on.
 */
export class LobbyWorkFlowManager extends BaseManager implements Offered {
  stopFlows = false;
  #items: Flow[] = [];

  addPushViewWorkflow(entry: UIInfoEntry): QueuedPopup {
    return this.#add(new PopupFlow(this.gameCore, entry));
  }

  addHandlerWorkflow(name: string, order: number, run: () => void) {
    this.#add(new HandlerFlow(name, order || FIRST, run));
  }

  #add<F extends Flow>(item: F): F {
    const later = this.#items.findIndex(({ sortOrder }) => sortOrder > item.sortOrder);
    this.#items.splice(later < 0 ? this.#items.length : later, 0, item);
    return item;
  }

  get #popups() {
    return this.#items.filter((item) => item instanceof PopupFlow);
  }

  GetFlowByName(name: string): QueuedPopup | null {
    return this.#popups.find(({ flowName }) => flowName === name) ?? null;
  }

  GetFlowByUIInfo({ name }: UIInfoEntry): QueuedPopup | null {
    return this.#popups.find(({ entry }) => entry.name === name) ?? null;
  }

  removeFlow(popup: QueuedPopup) {
    (popup as PopupFlow).stop();
    this.#items = this.#items.filter((item) => (item as Flow | QueuedPopup) !== popup);
  }

  update() {
    // What is asked for while a scene loads would be lost with the old one.
    if (this.stopFlows || this.gameCore.uiMng.isLoadingScene) return;
    while (this.#items[0]?.flowCompleted) this.#items.shift();
    this.#items[0]?.update();
  }

  override logout() {
    super.logout();
    for (const popup of this.#popups) popup.stop();
    this.#items = [];
  }
}
