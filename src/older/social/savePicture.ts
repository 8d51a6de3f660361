import type { Node } from '#engine/node';
import { page } from '#engine/page';
import { CommonUtil } from '#framework/util/CommonUtil';

/** Saves a picture of a node as a file in the mobile app. */
export const savePicture = async (node: Node, folder: string, fileName: string) =>
  CommonUtil.saveToFile(folder, fileName, await page.renderToJpeg(node));
