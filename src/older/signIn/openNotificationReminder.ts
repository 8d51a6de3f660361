import type { GameCore } from '#core/GameCore';
import { callAndroid } from '#framework/native/callNative';
import { LanguageData } from '#framework/util/LanguageData';
import { LocalStorage } from '#framework/util/LocalStorage';

const DEVICE = 'com/vornix/utils/DeviceUtil';
const { OPEN_NOTIFICATION_REMIND_ANDROID: REMINDED } = LocalStorage.keys;

/** Suggests turning on push notifications if they are disabled on an Android device. Only asks once. */
export function openNotificationReminder({ gameMng }: Pick<GameCore, 'gameMng'>) {
  if (LocalStorage.getLocalData(REMINDED) !== null) return;
  if (callAndroid(DEVICE, 'areNotificationsEnabled') !== false) return;
  LocalStorage.saveLocalData(REMINDED, true);
  const openSettings = () => void callAndroid(DEVICE, 'goToNotificationSetting');
  const { t } = LanguageData;
  gameMng.showAlert(t('label_text.turn_on_push'), null, 1, openSettings, null, t('label_text.settings'));
}
