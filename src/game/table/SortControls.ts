import { UIInfo } from '#data/UIInfo';
import { call, moveTo, runAction, stopActions } from '#engine/actions';
import type { Button } from '#engine/button';
import type { Label } from '#engine/label';
import { loop } from '#engine/loop';
import { BaseComponent } from '#framework/ui/RootComponent';
import { LocalStorage } from '#framework/util/LocalStorage';
import { ITarvel } from '#network/ITarvel';
import type { DataAnalysisKey } from '#platform/analytics/DataAnalysisKey';

const FOR_LIFE = -1;
const DAY = 86_400;
/** Where the button stands, and where it hides below the hand. */
const SORT_Y = 8;
const HIDDEN_Y = -128;

const now = () => loop.now() / 1000;

/** What is left of an item that runs out. */
export function getTimeString(seconds: number): string {
  const hours = Math.floor(seconds / 3600);
  const minutes = Math.floor(seconds / 60) % 60;
  if (seconds > DAY) return `${Math.floor(seconds / DAY)}D ${String(hours % 24).padStart(2, '0')}h`;
  return hours >= 1 ? `${hours}h ${minutes}min` : `${minutes}min`;
}

/**
 * Auto sort keeps the hand in its best melds; without it the player sorts by hand, and a button puts his cards in
 * order by rank or suit. Online auto sort is an item that runs out, in training it is free.
 */
export class SortControls extends BaseComponent {
  static override readonly className: string = 'SortControls';

  btnAutoSortOff!: Button;
  btnAutoSortOn!: Button;
  btnAutoSortTimeLabels!: readonly Label[];
  btnSortType!: Button;
  /** The cards are to be put in order now. */
  onSort: () => void = () => {};

  isAutoSort = true;
  isSortByNumber = true;
  #secondsLeft = 0;

  get #key() {
    return `${LocalStorage.keys.AUTOSORTOPEN}${ITarvel.getCurPlayer()?.strTRID ?? ''}`;
  }

  get #isLocked() {
    const until = this.gameCore.userMng?.autoSortCloseTime ?? 0;
    return !ITarvel.isTrainingMode() && until !== FOR_LIFE && until <= now();
  }

  override initComplete() {
    this.isAutoSort = LocalStorage.isOn(this.#key);
    this.btnSortType.node.y = this.isAutoSort ? HIDDEN_Y : SORT_Y;
    this.btnSortType.node.active = !this.isAutoSort;
    this.refreshAutoSortUnlockState();
    this.#refresh();
  }

  override onEnterForeground() {
    super.onEnterForeground();
    if (this.hasGameCore) this.refreshAutoSortUnlockState();
  }

  refreshAutoSortUnlockState() {
    this.#secondsLeft = 0;
    if (ITarvel.isTrainingMode()) return this.#showTime('');
    const until = this.gameCore.userMng?.autoSortCloseTime ?? 0;
    if (until === FOR_LIFE) this.#showTime('Permanent');
    else if (this.#isLocked) {
      this.#showTime('');
      this.#set(false);
    } else {
      this.#secondsLeft = until - now();
      this.#showTime(getTimeString(this.#secondsLeft));
    }
  }

  onBtnAutoSortClicked() {
    if (this.#isLocked) {
      this.gameCore.uiMng.openUI(UIInfo.GIN_RUMMY_BUY_AUTOSORT);
      this.#report('Popup_BuyAutoSort_Game');
      return;
    }
    this.#set(!this.isAutoSort);
    LocalStorage.saveLocalData(this.#key, this.isAutoSort);
    if (!this.isAutoSort) return;
    this.#report('TurnOn_AutoSort');
    this.onSort();
  }

  onBtnSortTypeClicked() {
    this.isSortByNumber = !this.isSortByNumber;
    this.onSort();
    this.#report('Sort_Game');
  }

  #report(event: DataAnalysisKey) {
    if (!ITarvel.isTrainingMode()) this.gameCore.dataAnalysisMng.sendGameData(event);
  }

  override update(dt: number) {
    if (this.#secondsLeft <= 0) return;
    this.#secondsLeft -= dt;
    if (this.#secondsLeft <= 0) this.refreshAutoSortUnlockState();
    else this.#showTime(getTimeString(this.#secondsLeft));
  }

  #set(isOn: boolean) {
    this.isAutoSort = isOn;
    this.#refresh();
  }

  #refresh() {
    const { isAutoSort, btnSortType } = this;
    this.btnAutoSortOn.node.active = isAutoSort;
    this.btnAutoSortOff.node.active = !isAutoSort;
    btnSortType.interactable = !isAutoSort;
    const { node } = btnSortType;
    stopActions(node);
    if (!isAutoSort) node.active = true;
    runAction(
      node,
      moveTo(0.4, node.x, isAutoSort ? HIDDEN_Y : SORT_Y),
      call(() => (node.active = !isAutoSort)),
    );
  }

  #showTime(text: string) {
    for (const label of this.btnAutoSortTimeLabels) label.string = text;
  }
}
