import type { RezUrideDeleteAppleAccountView } from '#core/account/RezUrideDeleteAppleAccountView';
import type { Samples } from '../sample';

const submitId = (id: string) => (view: RezUrideDeleteAppleAccountView) => {
  view.idField.string = id;
  view.onDeleteBtnClk();
};

export default {
  GUEST_LOGIN_REMIND: {},
  FB_LOGOUT_CONNECT_REMIND: {},
  DELETE_APPLE_ACCOUNT_VIEW: {},
  'DELETE_APPLE_ACCOUNT_VIEW (wrong id)': { afterOpening: submitId('1700') },
  'DELETE_APPLE_ACCOUNT_VIEW (failed)': {
    afterOpening: submitId('1007'),
    messagesAfter: [['deleteUserApple', { returnCode: 2 }]],
  },
  FB_LOGIN_TIP: {},
} satisfies Samples;
