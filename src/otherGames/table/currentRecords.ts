import { ITarvel } from '#network/ITarvel';
import type { BaseTable } from './BaseTable';
import type { TablePlayer } from './users';
import type { ThreeCardRoom } from './ThreeCardRoom';

/*
 * `ITarvel` declares its records with the gin game's types. At a three-card table, it holds records of the types below.
 */

export const getCurrentRoom = () => ITarvel.getCurRoom() as unknown as ThreeCardRoom | null;
export const getCurrentTable = () => ITarvel.getCurTable() as unknown as BaseTable | null;
export const getCurrentPlayer = () => ITarvel.getCurPlayer() as TablePlayer | null;
