import { ITarvel } from '#network/ITarvel';
import { IFacebook } from '#platform/social/IFacebook';

/** Whether a social network is available and the player has not logged in with it yet. */
export const canUseSocialLogin = () => IFacebook.isAvailable && !ITarvel.getCurPlayer()?.isFacebookLogin();
