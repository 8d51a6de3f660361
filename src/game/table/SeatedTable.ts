import { VXObject } from '#framework/VXObject';
import type { SeatedUser } from '#model/RummyRoler';
import type { TarvelUser } from '#model/TarvelUser';
import { ITarvel } from '#network/ITarvel';

const SEAT_NUMBERS = [1, 2, 3, 4, 5];

export const hasUserId = (userId: string | number) => (user: TarvelUser) => user.userId === String(userId);

/** The users at a table and their seats. Subclasses define where a user's seat number is stored. */
export abstract class SeatedTable<U extends TarvelUser> extends VXObject {
  /** All users in the room, including spectators. Users who enter later are added at the end. */
  arrUser: U[] = [];

  /** Returns the user's seat number. It is 0 or less for spectators. */
  protected abstract getSeatNumber(user: U): number;
  /** Seat number of the logged-in player. It is 0 or less if they are a spectator. */
  protected abstract get ownSeatNumber(): number;
  /**
   * Creates a user's record, or updates `record` if the user is already known. The seats keep references to the record.
   */
  protected abstract fillUserRecord(user: SeatedUser, record?: U): U;

  protected loadUsers() {
    this.arrUser = ITarvel.getCurRoomSFSUserList().map((user) => this.fillUserRecord(user));
  }

  protected addUser(user: SeatedUser) {
    const existingRecord = this.arrUser.find(hasUserId(user.name));
    const record = this.fillUserRecord(user, existingRecord);
    if (!existingRecord) this.arrUser.push(record);
  }

  /** Removes a user. Returns their record, or null if the user was not in the list. */
  protected removeUser({ name: userId }: SeatedUser): U | null {
    const index = this.arrUser.findIndex(hasUserId(userId));
    return index < 0 ? null : this.arrUser.splice(index, 1)[0]!;
  }

  protected get seatedUsers(): U[] {
    return this.arrUser.filter((user) => this.getSeatNumber(user) > 0);
  }

  getUserList() {
    return this.arrUser;
  }

  getUserWithPlayerID(playerId: number): U | null {
    return this.arrUser.find((user) => this.getSeatNumber(user) === playerId) ?? null;
  }

  getUserWithUserID(userId: string | number): U | null {
    return this.arrUser.find(hasUserId(userId)) ?? null;
  }

  getSitUserCount() {
    return this.seatedUsers.length;
  }

  /**
   * Returns the number of the seat at the bottom of the screen: the player's own seat or, for spectators, the first
   * free one.
   */
  getBeginPlayerID() {
    if (this.ownSeatNumber > 0) return this.ownSeatNumber;
    return (
      SEAT_NUMBERS.find((playerId) => !this.arrUser.some((user) => this.getSeatNumber(user) === playerId)) ??
      1
    );
  }
}
