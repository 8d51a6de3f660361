import { AVATAR_COUNT } from '#data/avatars';

/**
 * Returns the avatar that a new player starts with. It depends on the user id and always stays available to the player.
 */
export const getFirstAvatar = (userId: number) => 1 + (userId % AVATAR_COUNT);
