import { encodeCommand } from './line';
import { changed, type Member } from './member';
import { Action, encodePacket } from './packets';
import { roomRow, roomVariableRows, userRow } from './rows';
import { WireRefusal, type Changes, type Room, type RoomPlan, type User } from './types';
import { aByte, anArray, anInt, aShort, aString } from './values';

export class Place implements Room {
  readonly name: string;
  users: readonly Member[] = [];
  variables: Room['variables'];

  constructor(
    readonly id: number,
    private readonly plan: RoomPlan,
    private readonly onEmpty: (room: Place) => void,
  ) {
    this.name = plan.name;
    this.variables = plan.variables;
  }

  setVariables(changes: Changes<Room['variables']>) {
    this.variables = changed(this.variables, changes);
    this.tell(encodePacket(Action.roomVariables, { r: anInt(this.id), vl: roomVariableRows(changes) }));
  }

  join(user: User, seat: number) {
    const member = user as Member;
    if (member.room === this) throw new WireRefusal(19, [this.name]);
    member.room?.leave(member);
    member.room = this;
    member.seat = seat;
    this.users = [...this.users, member];
    this.show(member);
    this.tell(encodePacket(Action.entered, { r: anInt(this.id), u: userRow(member) }), member);
  }

  /** His client hears of the room, and from now on what goes on in it. */
  show(member: Member) {
    if (!member.line) return;
    member.line.room = this;
    member.line.send(Action.join, { r: roomRow(this, this.plan), ul: anArray(this.users.map(userRow)) });
  }

  /** Somebody there sits down, or stands up with -1. */
  place(user: User, seat: number) {
    const member = user as Member;
    member.seat = seat;
    const who = { r: anInt(this.id), u: anInt(user.id) };
    this.tell(
      seat > 0 ? encodePacket(Action.sit, { ...who, p: aShort(seat) }) : encodePacket(Action.stand, who),
    );
  }

  leave(user: User) {
    this.remove(user, encodePacket(Action.left, { r: anInt(this.id), u: anInt(user.id) }));
  }

  /** Everybody hears the news, also he. */
  remove(user: User, news: Buffer) {
    const member = user as Member;
    if (member.room !== this) return;
    this.tell(news);
    this.users = this.users.filter((other) => other !== member);
    member.room = null;
    member.seat = -1;
    if (member.line) member.line.room = null;
    if (!this.users.length) this.onEmpty(this);
  }

  send(command: string, message?: Uint8Array) {
    this.tell(encodeCommand(command, this.id, message));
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
