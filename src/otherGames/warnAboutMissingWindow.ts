import { LogUtil } from '#framework/util/LogUtil';

/** Logs a warning instead of opening a window or scene that was never built for the other card games. */
export const warnAboutMissingWindow = (key: string) => LogUtil.warn('Kit', `There is no ${key}`);
