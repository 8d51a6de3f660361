import { ConnectionProblem } from '#data/connection';
import type { VersionConfig } from '#platform/update/VersionManager';
import type { VersionUpdatePopUp } from '#platform/update/VersionUpdatePopUp';
import type { Samples } from '../sample';

const at = (x: number, y: number, name: string) => {
  const address = `/server/pictures/${name}@2x.webp`;
  return { pos: { x, y }, image: { en: address, hi: address } };
};
const nothing = { active: false, pos: { x: 0, y: 0 } };

/**
 * News about a new version of the game. The server normally sends pictures with them. This sample uses the pictures of
 * an offer instead.
 */
const news: VersionConfig = {
  name: '2.0',
  ui: {
    img_bg: at(0, 0, 'first-pack'),
    btn_update: at(164, -137, 'buy'),
    btn_close: at(412, 222, 'close'),
    img_bg_ignore: nothing,
    btn_ignore: nothing,
  },
};

function showNews(view: VersionUpdatePopUp) {
  const { loader } = view.gameCore.versionMng;
  loader.setOnTaskSuccCb(() => view.setInitData(news));
  for (const { image } of [news.ui.img_bg, news.ui.btn_update, news.ui.btn_close])
    loader.createImageTask(image!.en);
}

export default {
  RECONNECTING: {},
  VERSION_UPDATE_POPUP: { data: news, act: showNews },
  CONNECTION_LOST: { data: ConnectionProblem.LOST },
  'CONNECTION_LOST (kick)': { data: ConnectionProblem.KICKED },
} satisfies Samples;
