import { LogUtil } from '#framework/util/LogUtil';

/** Other card games have windows and scenes that nobody has described: here a request for one opens nothing. */
export const askForWindow = (key: string) => LogUtil.warn('Kit', `There is no ${key}`);
