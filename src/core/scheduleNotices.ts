import { runtime } from '#data/Config';
import { callAndroid, callIOS } from '#framework/native/callNative';
import { Base64 } from '#framework/util/Base64';
import { LogUtil } from '#framework/util/LogUtil';
import type { NoticeCategory } from '#platform/notices/NotificationConfig';
import type { GameCore } from './GameCore';

const NOTICE_NUMBERS = [1, 2, 3];
const NOTIFICATION_HELPER = 'com/vornix/notification/NtfctHelper';

/** Logs each step because the app's native code returns no result that could be logged. */
const logStep = (step: number) => LogUtil.debug('UserManager', `checkLocalNotification${step}`);

/** Schedules three notifications that remind the player to return, and cancels the earlier ones. Apps only. */
export function scheduleNotices(
  { notificationConfig, userMng, deviceId }: GameCore,
  category: NoticeCategory,
) {
  if (runtime.isBrowser) return;
  callAndroid(NOTIFICATION_HELPER, 'cancelAllNotifyCountdown');
  for (const number of NOTICE_NUMBERS)
    callIOS('LocalNotification', 'removeNoticfy:', `NoLoginNotify${number}`);
  logStep(1);
  if (!notificationConfig.current[category]) return;
  logStep(2);

  for (const number of NOTICE_NUMBERS) {
    const notice = notificationConfig.getOneConfig(category);
    logStep(3);
    if (!notice) continue;
    logStep(4);
    const { title, content } = notice;
    const task = `NoLoginNotify${number}`;
    const delay = number * notice.delay;
    const user = { userId: userMng?.myself?.userId ?? '', device: deviceId };
    const payload = Base64.encode(JSON.stringify({ task, ...user, title, msg: content }));
    callAndroid(NOTIFICATION_HELPER, 'startNotifyCountdown', number, delay, 0, payload);
    callIOS(
      'LocalNotification',
      'addNoticfy:titleStr:contentStr:delay:jumpKey:',
      task,
      title,
      content,
      delay,
      category,
    );
  }
}
