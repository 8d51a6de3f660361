import { runtime } from '#data/Config';
import { UIInfo } from '#data/UIInfo';

/**
 * Returns the screen where the game starts and where players log in again. Instant games have their own because their
 * host platform identifies the player.
 */
export const getStartScene = () => (runtime.isInstantGame ? UIInfo.FB_LOGIN_SCENE : UIInfo.LOGIN_SCENE);
