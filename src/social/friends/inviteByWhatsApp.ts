import { runtime } from '#data/Config';
import { settings } from '#data/settings';
import { callAndroid, callIOS } from '#framework/native/callNative';

/** Whether the messenger can be opened for an invitation. This works only in the apps, and requires the game's URL. */
export const canInviteByWhatsApp = () => !runtime.isBrowser && settings.gamePage !== '';

export function inviteByWhatsApp() {
  const link = new URL(settings.gamePage);
  link.searchParams.set('utm_source', 'WhatsApp');
  callAndroid('com/vornix/utils/DeviceUtil', 'sendWhatsAppMessage', link.href, '');
  callIOS('DeviceUtil', 'sendWhatsAppMessage:andScreenShotFilePath:', link.href, '');
}
