import { runtime } from '#data/Config';
import type { UIInfoEntry } from '#data/UIInfo';
import { Node } from '#engine/node';
import type { Prefab } from '#engine/prefab';
import { screen } from '#engine/screen';
import { above } from '../above';
import { loader2 } from '../loader/VXLoader2';
import { LogUtil } from '../util/LogUtil';
import { BaseUI } from './BaseUI';
import { animateClosing, animateOpening } from './windowMotion';

/** Openers often fill a popup right after asking for it; these calls reach the view by its own method. */
const FORWARDED = [
  'updateUI',
  'setProperty',
  'setInitData',
  'initWithData',
  'initData',
  'onGetSkuDetails',
  'initForGetChallenge',
  'setFriendInviteCode',
  'setReward',
  'setXmasReward',
  'setReceiverID',
  'setAdBonusAmount',
  'openPageByIndex',
  'openModeByIndex',
  'onChangeIconBtnClk',
  'setContent',
  'initFromFlow',
  'openToCustomize',
  'initItem',
  'setPlayer',
  'openPageById',
  'setIsCollectionUnlock',
  'initWithMsgGetUserInfo',
  'refreshShowingVipReward',
] as const;

type Forwards = { [name in (typeof FORWARDED)[number]]: (...values: unknown[]) => void };

/** Hears which prefab a popup was made from. */
type OnPrefab = (path: string, prefab: Prefab) => void;

/**
 * Stands for a popup from the moment it is asked for. What is asked of the view is done at once when its prefab
 * is in memory, else in the same order once it has loaded; never, when it cannot be made.
 */
// eslint-disable-next-line @typescript-eslint/no-unsafe-declaration-merging -- the methods are added below
export class VXPopUpNode<V extends BaseUI = BaseUI> extends Node {
  viewCtrl: V | null = null;
  /** Hears it when the view could not be loaded or made. */
  onFailure: (() => void) | null = null;
  #waiting: ((view: V) => void)[] = [];

  constructor(readonly entry: UIInfoEntry) {
    super({ name: entry.name, width: screen.width, height: screen.height });
    // A view that has closed itself leaves its holder empty.
    this.on('childremoved', () => this.children.length || this.destroy());
  }

  /** Answers whether there is a view, or may be one later. */
  loadUI(initData: unknown, prefab: Prefab | null, onPrefab: OnPrefab): boolean {
    const { name, res = '' } = this.entry;
    if (prefab) {
      onPrefab(res, prefab);
      if (this.createPopUp(prefab, initData)) return true;
      LogUtil.err('VXPopUpNode', `PopUp Create Error: ${name}`);
      return false;
    }
    const uiMng = runtime.isInstantGame ? above.tarvel.gameCore?.uiMng : null;
    uiMng?.showLoadingForNewPop();
    LogUtil.debug('VXPopUpNode', `Start load popupView: ${name}`);
    loader2.loadRes(res, 'prefab', (error, loaded) => {
      uiMng?.hideLoading();
      if (loaded) onPrefab(res, loaded);
      const reason = !loaded
        ? error
        : this.isDestroyed
          ? 'PopUp Node Has Been Remove'
          : this.createPopUp(loaded, initData)
            ? null
            : 'PopUp Component Must Extends VXPopUpView';
      if (!reason) return;
      LogUtil.err('VXPopUpNode', `Load PopUp Prefab Error: ${name}`);
      LogUtil.err('VXPopUpNode', 'Load Res Fail: ', reason);
      if (this.isDestroyed) return;
      this.destroy();
      this.onFailure?.();
    });
    return true;
  }

  /** A view that fails on the way, perhaps over its data, is as good as none: half of it would lock the player in. */
  createPopUp(prefab: Prefab, initData: unknown): V | null {
    try {
      return this.#create(prefab, initData);
    } catch (error) {
      LogUtil.err('VXPopUpNode', `${this.name} failed while it was made`, error);
      return null;
    }
  }

  /** The order matters: the hub, then the opener's data, and only then the tree, where the view loads. */
  #create(prefab: Prefab, initData: unknown): V {
    const node = prefab();
    const view = node.getComponentByName(this.name) as V | null;
    if (!(view instanceof BaseUI))
      throw new Error(`Its prefab has no view with the className "${this.name}"`);
    this.viewCtrl = view;
    view.uiKey = this.name;
    view.gameCore = above.tarvel.gameCore!;
    if (initData) view.setInitData(initData);
    this.addChild(node);
    for (const call of this.#waiting.splice(0)) call(view);
    // Some views find nothing to show and close at once.
    if (!view.isClosed) {
      animateOpening(view);
      this.on('childremoved', () => animateClosing(view));
    }
    return view;
  }

  then(call: (view: V) => void) {
    if (this.viewCtrl) call(this.viewCtrl);
    else this.#waiting.push(call);
  }

  thenCall(method: string, values: unknown[]) {
    this.then((view) => {
      const own = (view as unknown as Record<string, unknown>)[method];
      if (typeof own === 'function') own.apply(view, values);
    });
  }

  setPrize(prize: unknown) {
    this.then((view) => Object.assign(view, { prize }));
  }
}

// eslint-disable-next-line @typescript-eslint/no-empty-object-type, @typescript-eslint/no-unused-vars -- see the class
export interface VXPopUpNode<V extends BaseUI = BaseUI> extends Forwards {}

for (const method of FORWARDED)
  VXPopUpNode.prototype[method] = function (...values) {
    this.thenCall(method, values);
  };
