import { native } from '#framework/native/native';

/** The device's address for messages that wake the app. */
export const IFirebase = {
  init(_delegate: unknown, onTokenGet: () => void) {
    native.FirebaseHelper?.initProxy({ onTokenGet });
  },
  getToken: () => native.FirebaseHelper?.getToken() ?? '',
};
