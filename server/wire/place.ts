import type { Member } from './member';
import { Action, encodeCommand, encodePacket } from './packets';
import { roomRow, userRow } from './rows';
import type { Changes, Room, RoomPlan, User } from './types';
import { aByte, anArray, anInt, aShort, aString } from './values';
import { changed, roomVariableRows } from './variables';

/** Users are only ever made by the wire itself, so each that it is handed is one of its own. */
export class Place implements Room {
  readonly name: string;
  readonly isPrivate: boolean;
  users: readonly Member[] = [];
  variables: Room['variables'];

  constructor(
    readonly id: number,
    private readonly plan: RoomPlan,
    private readonly onEmpty: (room: Place) => void,
  ) {
    this.name = plan.name;
    this.isPrivate = plan.isPrivate ?? false;
    this.variables = plan.variables;
  }

  setVariables(changes: Changes<Room['variables']>) {
    this.variables = changed(this.variables, changes);
    this.tell(encodePacket(Action.roomVariables, { r: anInt(this.id), vl: roomVariableRows(changes) }));
  }

  join(user: User, seat: number) {
    const who = user as Member;
    if (who.room === this) return;
    who.room?.leave(who);
    who.room = this;
    who.seat = seat;
    this.users = [...this.users, who];
    this.show(who);
    this.tell(encodePacket(Action.entered, { r: anInt(this.id), u: userRow(who) }), who);
  }

  /** His client hears of the room, and from now on what goes on in it. */
  show(who: Member) {
    if (!who.line) return;
    who.line.room = this;
    who.line.send(Action.join, { r: roomRow(this, this.plan), ul: anArray(this.users.map(userRow)) });
  }

  seat(user: User, seat: number) {
    const who = user as Member;
    if (who.room !== this) return;
    who.seat = seat;
    const row = { r: anInt(this.id), u: anInt(user.id) };
    this.tell(
      seat > 0 ? encodePacket(Action.sit, { ...row, p: aShort(seat) }) : encodePacket(Action.stand, row),
    );
  }

  leave(user: User) {
    this.remove(user, encodePacket(Action.left, { r: anInt(this.id), u: anInt(user.id) }));
  }

  /** Everybody hears the news of it, also he. */
  remove(user: User, news: Buffer) {
    const who = user as Member;
    if (who.room !== this) return;
    this.tell(news);
    this.users = this.users.filter((other) => other !== who);
    who.room = null;
    who.seat = -1;
    if (who.line) who.line.room = null;
    if (!this.users.length) this.onEmpty(this);
    who.program?.exit();
  }

  send(command: string, message?: Uint8Array) {
    this.tell(encodeCommand(command, this.id, message));
    for (const { program } of this.users) program?.hear(command, message);
  }

  say(user: User, text: string) {
    this.tell(
      encodePacket(Action.chat, { t: aByte(0), r: anInt(this.id), u: anInt(user.id), m: aString(text) }),
    );
  }

  tell(packet: Buffer, except?: Member) {
    for (const { line } of this.users) if (line?.room === this && line.user !== except) line.write(packet);
  }
}
