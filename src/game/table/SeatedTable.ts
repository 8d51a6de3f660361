import { VXObject } from '#framework/VXObject';
import type { SeatedUser } from '#model/RummyRoler';
import type { TarvelUser } from '#model/TarvelUser';
import { ITarvel } from '#network/ITarvel';

const SEATS = [1, 2, 3, 4, 5];

export const isCalled = (userId: string | number) => (user: TarvelUser) => user.userId === String(userId);

/** The users at a table and their seats. Subclasses define where a user's seat number is stored. */
export abstract class SeatedTable<U extends TarvelUser> extends VXObject {
  /** All users in the room, including spectators. Users who enter later are added at the end. */
  arrUser: U[] = [];

  /** Returns the user's seat number. It is 0 or less for spectators. */
  protected abstract seatOf(user: U): number;
  /** Seat number of the logged-in player. */
  protected abstract get ownSeat(): number;
  /**
   * Creates the record of a user, or updates `record` if the user is already known. The seats keep references to it.
   */
  protected abstract seat(user: SeatedUser, record?: U): U;

  protected joinAll() {
    this.arrUser = ITarvel.getCurRoomSFSUserList().map((user) => this.seat(user));
  }

  protected enter(user: SeatedUser) {
    const known = this.arrUser.find(isCalled(user.name));
    const record = this.seat(user, known);
    if (!known) this.arrUser.push(record);
  }

  /** Removes a user. Returns their record, or null if the user was not in the list. */
  protected exit({ name }: SeatedUser): U | null {
    const at = this.arrUser.findIndex(isCalled(name));
    return at < 0 ? null : this.arrUser.splice(at, 1)[0]!;
  }

  protected get seated(): U[] {
    return this.arrUser.filter((user) => this.seatOf(user) > 0);
  }

  getUserList() {
    return this.arrUser;
  }

  getUserWithPlayerID(playerId: number): U | null {
    return this.arrUser.find((user) => this.seatOf(user) === playerId) ?? null;
  }

  getUserWithUserID(userId: string | number): U | null {
    return this.arrUser.find(isCalled(userId)) ?? null;
  }

  getSitUserCount() {
    return this.seated.length;
  }

  /**
   * Returns the number of the seat at the bottom of the screen: the player's own seat, or the first free one for
   * spectators.
   */
  getBeginPlayerID() {
    if (this.ownSeat > 0) return this.ownSeat;
    return SEATS.find((playerId) => !this.arrUser.some((user) => this.seatOf(user) === playerId)) ?? 1;
  }
}
