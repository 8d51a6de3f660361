import { runtime } from '#data/Config';
import { UIInfo } from '#data/UIInfo';

/** Where the game begins, and whoever has to log in anew goes on: the host of instant games says who plays. */
export const getStartScene = () => (runtime.isInstantGame ? UIInfo.FB_LOGIN_SCENE : UIInfo.LOGIN_SCENE);
