import type { Answer, Events } from '#network/protocol/types';
import { UI_RUMMYTABLE_STATE } from '#data/VornixConfig';
import { LanguageData } from '#framework/util/LanguageData';
import { GameUtils } from '#framework/util/GameUtils';
import { LogUtil } from '#framework/util/LogUtil';
import { ITarvel } from '#network/ITarvel';
import type { RezUrideTableController, TableHandlers } from './RezUrideTableController';
import type { Seat } from './Seat';

const { WAIT, READY } = UI_RUMMYTABLE_STATE;

type Arrival = Pick<Events['UserSitDown'], 'user'>;

/** Who sits where: the player at the bottom, his rival opposite. */
export class Seating {
  constructor(private readonly controller: RezUrideTableController) {}

  get seats(): readonly Seat[] {
    return [this.controller.centerSeat, ...this.controller.arrSeat];
  }

  get #isWatching() {
    return ITarvel.getMySelfRole()?.isWatcher() ?? false;
  }

  seatAll() {
    const { table, isOffline, centerSeat, arrSeat } = this.controller;
    const first = isOffline ? 1 : table.getBeginPlayerID();
    arrSeat.forEach((seat, index) => (seat.seatId = index + 1));
    centerSeat.playerId = first;
    for (const seat of this.seats) {
      seat.table = this.controller;
      seat.clearSeat();
    }
    centerSeat.node.active = !this.#isWatching;
    for (const user of table.getUserList())
      this.getSeatWithPlayerId(user.rummyrole?.playerId ?? 0)?.onUserSitDown(user);
  }

  getSeatWithPlayerId(playerId: number): Seat | null {
    const { centerSeat, arrSeat } = this.controller;
    if (!this.#isWatching && playerId === centerSeat.playerId) return centerSeat;
    // Whoever comes takes the first free one.
    return (
      arrSeat.find((seat) => seat.playerId === playerId) ?? arrSeat.find(({ trUser }) => !trUser) ?? null
    );
  }

  getSeatWithUserId(userId: string): Seat | null {
    return this.seats.find(({ trUser }) => trUser?.userId === userId) ?? null;
  }

  readonly handlers: TableHandlers = {
    UserSitDown: (arrival: Arrival) => {
      if (arrival.user.name === ITarvel.getCurPlayer()?.userId) this.controller.onTableInit();
      else this.#seat(arrival);
      this.#say('join_game', arrival);
    },
    UserEnterRoom: (arrival: Arrival) => this.#seat(arrival),

    UserStandUp: (arrival: Arrival) => {
      this.#leave(arrival);
      if (this.#isWatching) this.controller.stopDealCardEffect();
      this.#say('sit_then_stand', arrival);
    },
    UserExitRoom: (arrival: Arrival) => {
      if (arrival.user.name !== ITarvel.getCurPlayer()?.userId) this.#leave(arrival);
    },

    rummymydrop: ({ final }: Answer<'rummymydrop'>) => this.getSeatWithUserId(String(final))?.onUserDrop(0),
  };

  #seat({ user }: Arrival) {
    const { table } = this.controller;
    const known = table.getUserWithUserID(user.name);
    const seat = this.getSeatWithPlayerId(user.playerId ?? 0);
    if (!known || !seat) return;
    this.getSeatWithUserId(user.name)?.onUserStandUp();
    seat.onUserSitDown(known);
  }

  #leave({ user }: Arrival) {
    const { controller } = this;
    const seat = this.getSeatWithUserId(user.name);
    if (!seat) return LogUtil.err('RezUrideTableController', 'Can not found the stand up user');
    seat.onUserStandUp();
    if (controller.state === READY && controller.table.getSitUserCount() < 2) controller.state = WAIT;
    if (controller.state === WAIT) controller.hintBar.clearHint();
  }

  #say(phrase: 'join_game' | 'sit_then_stand', { user }: Arrival) {
    const known = this.controller.table.getUserWithUserID(user.name);
    const name = known && GameUtils.formatName(known.strTRName);
    if (name) this.controller.dealHint2.addHint(LanguageData.t(`label_text.${phrase}`, { name }));
  }
}
