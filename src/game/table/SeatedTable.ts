import { VXObject } from '#framework/VXObject';
import type { SeatedUser } from '#model/RummyRoler';
import type { TarvelUser } from '#model/TarvelUser';
import { ITarvel } from '#network/ITarvel';

const SEATS = [1, 2, 3, 4, 5];

export const isCalled = (userId: string | number) => (user: TarvelUser) => user.userId === String(userId);

/** Who is at a table, and who of them sits where. What a seat is depends on the game. */
export abstract class SeatedTable<U extends TarvelUser> extends VXObject {
  /** Everybody in the room, in the order in which they came. */
  arrUser: U[] = [];

  /** 0 or less for one who watches. */
  protected abstract seatOf(user: U): number;
  /** The seat of the player's own record. */
  protected abstract get ownSeat(): number;
  /** Who comes back keeps his record: the seats hold on to it. */
  protected abstract seat(user: SeatedUser, record?: U): U;

  protected joinAll() {
    this.arrUser = ITarvel.getCurRoomSFSUserList().map((user) => this.seat(user));
  }

  protected enter(user: SeatedUser) {
    const known = this.arrUser.find(isCalled(user.name));
    const record = this.seat(user, known);
    if (!known) this.arrUser.push(record);
  }

  /** Answers who has left. */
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

  /** The seat at the bottom of the screen: the player's own, or the first free one when he watches. */
  getBeginPlayerID() {
    if (this.ownSeat > 0) return this.ownSeat;
    return SEATS.find((playerId) => !this.arrUser.some((user) => this.seatOf(user) === playerId)) ?? 1;
  }
}
