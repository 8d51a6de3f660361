import { Component } from '#engine/component';
import { AppConfig } from '#data/Config';
import { string as strings } from '#framework/util/StingUtil';

const PATH_TEMPLATES = {
  local: ['Common/Dealer/Table/Net/gs_dealers_{0}.png', 'Common/Dealer/Store/Net/sd_img_dealers_{0}.jpg'],
  remote: ['res/Room/Dealer/Table/gs_dealers_{0}.png', 'res/Room/Dealer/Store/sd_img_dealers_{0}.jpg'],
} as const;

/** Pictures of the dealers, indexed by number: one for the table and one for the store. */
export class DealerCache extends Component {
  static override readonly className: string = 'DealerCache';

  arrTableFrame: string[] = [];
  arrStoreFrame: string[] = [];

  isDealerLoad(dealerId: number) {
    return dealerId in this.arrTableFrame && dealerId in this.arrStoreFrame;
  }

  getTableFrame(dealerId: number) {
    return this.arrTableFrame[dealerId] ?? this.arrTableFrame[0];
  }
  getStoreFrame(dealerId: number) {
    return this.arrStoreFrame[dealerId] ?? this.arrStoreFrame[0];
  }
  setTableFrame(dealerId: number, frame: string) {
    this.arrTableFrame[dealerId] = frame;
  }
  setStoreFrame(dealerId: number, frame: string) {
    this.arrStoreFrame[dealerId] = frame;
  }

  getTableUrl(dealerId: number) {
    return strings.format(this.#pathTemplates[0], dealerId);
  }
  getStoreUrl(dealerId: number) {
    return strings.format(this.#pathTemplates[1], dealerId);
  }
  get #pathTemplates() {
    return AppConfig.APP_RES_DOWN ? PATH_TEMPLATES.remote : PATH_TEMPLATES.local;
  }
}
