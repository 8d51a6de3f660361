import { runtime } from '#data/Config';
import { settings } from '#data/settings';
import { callAndroid, callIOS } from '#framework/native/callNative';

/** Only the apps can open the messenger. */
export const canInviteByWhatsApp = () => !runtime.isBrowser && settings.gamePage !== '';

export function inviteByWhatsApp() {
  const link = new URL(settings.gamePage);
  link.searchParams.set('utm_source', 'WhatsApp');
  callAndroid('com/vornix/utils/DeviceUtil', 'sendWhatsAppMessage', link.href, '');
  callIOS('DeviceUtil', 'sendWhatsAppMessage:andScreenShotFilePath:', link.href, '');
}
