import { Command } from '#data/Command';
import type { Button } from '#engine/button';
import type { Node } from '#engine/node';
import { scheduleOnce } from '#engine/schedule';
import type { Tabs } from '#framework/pieces/tabs';
import { BaseComponent } from '#framework/ui/RootComponent';
import { ITarvel } from '#network/ITarvel';
import {
  createEventPackOffer,
  getLoginOffers,
  getNoAdsOffers,
  getReadyPromotions,
  type Offer,
} from './promotionOffers';
import type { Pager } from './Pager';

/** The store's tab with special offers. It shows one offer per page. */
export class RezUrideStoreEventPage extends BaseComponent {
  static override readonly className: string = 'RezUrideStoreEventPage';

  pager!: Pager;
  /** Contains a small button for each page. */
  toggles!: Node;
  btnNext!: Button;
  btnPrevious!: Button;
  // These functions create parts of the layout. The prefab sets them.
  makePage!: (offer: Offer) => Node;
  makeToggles!: (count: number) => Tabs;

  #tabs: Tabs | null = null;

  override initComplete() {
    this.pager.onPageChange = (page) => this.onPageViewCallback(page);
    // When the window is resized, the pager's content gets its new position and size only after this event.
    this.pager.node.on('resized', () => scheduleOnce(this, this.#resizePages));
    this.gameCore.uiMng.addListener(Command.UI_CMD_PROMOTION_LIST_REFRESHED, this, this.initEventPages);
    this.initEventPages();
  }

  initEventPages() {
    const player = ITarvel.getCurPlayer();
    if (!player) return;
    const promotions = getReadyPromotions(player).map((promotion): Offer => ({ look: 'flash', promotion }));
    const offers = [
      ...(promotions.length ? promotions : [createEventPackOffer()]),
      ...getLoginOffers(player),
      ...getNoAdsOffers(player),
    ];
    this.pager.pages = offers.map(this.makePage);
    this.#tabs?.node.destroy();
    this.#tabs = offers.length > 1 ? this.makeToggles(offers.length) : null;
    this.toggles.add(this.#tabs);
    this.checkEventPageBtn();
  }

  #resizePages() {
    const { pageIndex } = this.pager;
    this.initEventPages();
    this.pager.turnToPage(pageIndex, 0);
  }

  eventPageToggleClicked(pageIndex: number) {
    this.pager.turnToPage(pageIndex);
  }

  onNextPageClk() {
    this.pager.turnToPage(this.pager.pageIndex + 1);
  }

  onPrePageClk() {
    this.pager.turnToPage(this.pager.pageIndex - 1);
  }

  onPageViewCallback(pageIndex: number) {
    if (this.#tabs) this.#tabs.selectedIndex = pageIndex;
    this.checkEventPageBtn();
  }

  checkEventPageBtn() {
    const { pages, pageIndex } = this.pager;
    for (const { node } of [this.btnNext, this.btnPrevious]) node.active = pages.length > 1;
    this.btnNext.interactable = pageIndex < pages.length - 1;
    this.btnPrevious.interactable = pageIndex > 0;
  }
}
