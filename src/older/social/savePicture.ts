import type { Node } from '#engine/node';
import { page } from '#engine/page';
import { CommonUtil } from '#framework/util/CommonUtil';

/** Keeps what a node shows as a file of the app. */
export const savePicture = async (node: Node, folder: string, name: string) =>
  CommonUtil.saveToFile(folder, name, await page.photograph(node));
