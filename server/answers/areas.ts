import { account } from './account';
import type { Area } from './answers';
import { collections } from './collections';
import { play } from './levels';
import { match } from './match';
import { table } from './table';
import { videos } from './videos';

/** All that the server does for the game, one matter after the other. */
export const areas: readonly Area[] = [account, play, match, table, collections, videos];
