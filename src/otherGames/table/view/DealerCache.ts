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

  isDealerLoad(id: number) {
    return id in this.arrTableFrame && id in this.arrStoreFrame;
  }

  getTableFrame(id: number) {
    return this.arrTableFrame[id] ?? this.arrTableFrame[0];
  }
  getStoreFrame(id: number) {
    return this.arrStoreFrame[id] ?? this.arrStoreFrame[0];
  }
  setTableFrame(id: number, frame: string) {
    this.arrTableFrame[id] = frame;
  }
  setStoreFrame(id: number, frame: string) {
    this.arrStoreFrame[id] = frame;
  }

  getTableUrl(id: number) {
    return strings.format(this.#pathTemplates[0], id);
  }
  getStoreUrl(id: number) {
    return strings.format(this.#pathTemplates[1], id);
  }
  get #pathTemplates() {
    return AppConfig.APP_RES_DOWN ? PATH_TEMPLATES.remote : PATH_TEMPLATES.local;
  }
}
