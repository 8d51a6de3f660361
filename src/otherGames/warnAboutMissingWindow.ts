import { LogUtil } from '#framework/util/LogUtil';

/** Called instead of opening a window or scene that was never built for the other card games. Only logs a warning. */
export const warnAboutMissingWindow = (key: string) => LogUtil.warn('Kit', `There is no ${key}`);
