import { ITarvel } from '#network/ITarvel';
import type { BaseTable } from './BaseTable';
import type { TablePlayer } from './people';
import type { ThreeCardRoom } from './ThreeCardRoom';

/*
 * The door to the server knows the records of the gin game by their types. Where three cards are played it holds these.
 */

export const currentRoom = () => ITarvel.getCurRoom() as unknown as ThreeCardRoom | null;
export const currentTable = () => ITarvel.getCurTable() as unknown as BaseTable | null;
export const currentPlayer = () => ITarvel.getCurPlayer() as TablePlayer | null;
