import { Command } from '#data/Command';
import { delay, fadeTo, runAction } from '#engine/actions';
import type { Node } from '#engine/node';
import { scheduleOnce } from '#engine/schedule';
import { BaseUI } from '#framework/ui/BaseUI';
import { EdgePanels } from '#framework/ui/EdgePanels';

/** Faster than this is no movement that makes a sound. */
const SUDDEN = 0.05;
/** By then the panels have surely stopped: who hears of it may ask where they are. */
const ARRIVED = 0.01;

/** A view that takes the lobby's place: its panels slide in once those of the lobby are out, and back again. */
export class RezUrideLobbyPopView extends BaseUI {
  static override readonly className: string = 'RezUrideLobbyPopView';

  topPanels: Node[] = [];
  bottomPanels: Node[] = [];
  leftPanels: Node[] = [];
  rightPanels: Node[] = [];
  /** Darkens the sky behind much text; comes and goes with the panels. */
  fadeBg: Node | null = null;

  openDelay = 0.2;
  animationTime = 0.2;
  canCloseInOpening = true;
  /** The lobby comes back when the view has gone. */
  needCallLobbyAnimation = true;

  /** It slides out, and nothing turns it round. */
  isClosing = false;

  #panels!: EdgePanels;

  override get movesItself() {
    return true;
  }

  override onLoad() {
    super.onLoad();
    this.#panels = new EdgePanels({
      top: this.topPanels,
      bottom: this.bottomPanels,
      left: this.leftPanels,
      right: this.rightPanels,
    });
    this.showUIAnimation();
  }

  showUIAnimation() {
    const { openDelay, animationTime, fadeBg } = this;
    this.#panels.hide();
    this.#panels.slideIn(animationTime, openDelay);
    if (animationTime > SUDDEN) scheduleOnce(this, this.playAnimationAudioEffect, openDelay);
    if (!this.canCloseInOpening) this.canClose = false;
    scheduleOnce(this, this.afterShowUIAnimation, openDelay + animationTime + ARRIVED);
    if (!fadeBg) return;
    const { opacity } = fadeBg;
    fadeBg.opacity = 0;
    runAction(fadeBg, delay(openDelay), fadeTo(animationTime, opacity));
  }

  afterShowUIAnimation() {
    if (this.isClosing) return;
    this.canClose = true;
    this.gameCore.uiMng.dispatch(Command.UI_CMD_LOBBY_POP_VIEW_SHOW_COMPLETED);
  }

  /** The way back, at most once. */
  onBtnBackClicked() {
    if (!this.canClose || this.isClosing) return;
    this.isClosing = true;
    this.hideUIAnimation();
  }

  override onBackButtonClk() {
    this.onBtnBackClicked();
  }

  hideUIAnimation() {
    this.#panels.slideOut(this.animationTime);
    if (this.fadeBg) runAction(this.fadeBg, fadeTo(this.animationTime, 0));
    this.playAnimationAudioEffect();
    scheduleOnce(this, this.afterHideUIAnimation, this.animationTime);
  }

  afterHideUIAnimation() {
    this.gameCore.uiMng.dispatch(Command.UI_CMD_BACK_TO_LOBBY, this.needCallLobbyAnimation);
    this.closeUI();
  }

  playAnimationAudioEffect() {
    this.gameCore.gameMng.playAudioEffect('lobbypopup');
  }

  override playUIOpenAudioEffect() {}
  override playUICloseAudioEffect() {}
}
