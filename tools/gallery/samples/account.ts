import type { RezUrideDeleteAppleAccountView } from '#core/account/RezUrideDeleteAppleAccountView';
import type { Samples } from '../sample';

const submitUserId = (userId: string) => (view: RezUrideDeleteAppleAccountView) => {
  view.idField.string = userId;
  view.onDeleteTap();
};

export default {
  GUEST_LOGIN_REMIND: {},
  FB_LOGOUT_CONNECT_REMIND: {},
  DELETE_APPLE_ACCOUNT_VIEW: {},
  'DELETE_APPLE_ACCOUNT_VIEW (wrong id)': { afterOpening: submitUserId('1700') },
  'DELETE_APPLE_ACCOUNT_VIEW (failed)': {
    afterOpening: submitUserId('1007'),
    messagesAfter: [['deleteUserApple', { returnCode: 2 }]],
  },
  FB_LOGIN_TIP: {},
} satisfies Samples;
