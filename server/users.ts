import type { User, Wire } from './wire/types';

// The wire knows each player by a name, which is his user id.

export const userIdOf = ({ name }: User) => Number(name);

/** Nobody while he is not logged in. Who has lost his line in a game is still there. */
export const userOf = (wire: Wire, userId: number) => wire.users.get(String(userId));
