import { native } from '#framework/native/native';

/** Provides the device's token for push notifications. */
export const IFirebase = {
  init(_delegate: unknown, onTokenGet: () => void) {
    native.FirebaseHelper?.initProxy({ onTokenGet });
  },
  getToken: () => native.FirebaseHelper?.getToken() ?? '',
};
