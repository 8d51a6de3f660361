import { ConnectionProblem } from '#data/connection';
import type { VersionConfig } from '#platform/update/VersionManager';
import type { VersionUpdatePopUp } from '#platform/update/VersionUpdatePopUp';
import type { Samples } from '../sample';

const createPictureElement = (x: number, y: number, name: string) => {
  const pictureUrl = `/server/pictures/${name}@2x.webp`;
  return { pos: { x, y }, image: { en: pictureUrl, hi: pictureUrl } };
};
const hiddenElement = { active: false, pos: { x: 0, y: 0 } };

/**
 * Announcement of a new version of the game. The server normally sends pictures with it. This sample uses the pictures
 * of an offer instead.
 */
const versionNews: VersionConfig = {
  name: '2.0',
  ui: {
    img_bg: createPictureElement(0, 0, 'first-pack'),
    btn_update: createPictureElement(164, -137, 'buy'),
    btn_close: createPictureElement(412, 222, 'close'),
    img_bg_ignore: hiddenElement,
    btn_ignore: hiddenElement,
  },
};

function showVersionNews(view: VersionUpdatePopUp) {
  const { loader } = view.gameCore.versionMng;
  loader.setOnTaskSuccCb(() => view.setInitData(versionNews));
  for (const { image } of [versionNews.ui.img_bg, versionNews.ui.btn_update, versionNews.ui.btn_close])
    loader.createImageTask(image!.en);
}

export default {
  RECONNECTING: {},
  VERSION_UPDATE_POPUP: { data: versionNews, afterOpening: showVersionNews },
  CONNECTION_LOST: { data: ConnectionProblem.LOST },
  'CONNECTION_LOST (kick)': { data: ConnectionProblem.KICKED },
} satisfies Samples;
