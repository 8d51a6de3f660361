import { UI_RUMMYTABLE_STATE } from '#data/VornixConfig';
import { GameUtils } from '#framework/util/GameUtils';
import { LanguageData } from '#framework/util/LanguageData';
import { LogUtil } from '#framework/util/LogUtil';
import { ITarvel } from '#network/ITarvel';
import type { Answer, Events } from '#network/protocol/types';
import type { TableHandlers, TableView } from '#game/table/TableView';

const { WAIT, READY, DISCARD } = UI_RUMMYTABLE_STATE;

type UserEvent = Pick<Events['UserSitDown'], 'user'>;

const isMe = ({ user }: UserEvent) => user.name === ITarvel.getCurPlayer()?.userId;

/** Shows the player's own seat, or hides it for spectators. Players keep their cards when they are seated again. */
function updateOwnSeat({ table, centerSeat, isOffline, isWatching }: TableView) {
  if (isWatching) centerSeat.clearSeat();
  centerSeat.node.active = !isWatching;
  centerSeat.playerId = isOffline ? 1 : isWatching ? 0 : table.getBeginPlayerID();
}

/** Returns a player's seat, or the first free one. Only spectators can also see another player at the bottom. */
function findSeat(view: TableView, playerId: number) {
  if (playerId <= 0) return null;
  const free = view.arrSeat.find(({ trUser, isBelow }) => !trUser && (view.isWatching || !isBelow));
  return view.getSeatWithPlayerId(playerId) ?? free ?? null;
}

const updateCrowns = (view: TableView) => {
  for (const seat of view.seats) seat.updateGameCrown();
};

export function seatAllUsers(view: TableView) {
  updateOwnSeat(view);
  for (const seat of view.arrSeat) seat.clearSeat();
  for (const user of view.table.getUserList())
    findSeat(view, user.rummyrole?.playerId ?? 0)?.onUserSitDown(user);
  updateCrowns(view);
}

/** Shows a user in their seat. Returns false if there is no seat for them. */
function seatUser(view: TableView, { user }: UserEvent) {
  // The user may have changed seats.
  view.getSeatWithUserId(user.name)?.clearSeat();
  const known = view.table.getUserWithUserID(user.name);
  const seat = findSeat(view, user.playerId ?? 0);
  if (!known || !seat) return false;
  seat.onUserSitDown(known);
  updateCrowns(view);
  return true;
}

function removeUser(view: TableView, { user }: UserEvent) {
  view.getSeatWithUserId(user.name)?.clearSeat();
  updateOwnSeat(view);
  // If the player is a spectator now, the free seats become visible.
  for (const seat of view.arrSeat) if (!seat.trUser) seat.clearSeat();
  updateCrowns(view);
  if (view.state === READY && view.table.getSitUserCount() < 2) view.state = WAIT;
  if (view.state === WAIT) view.hintBar.clearHint();
}

function announce(view: TableView, phrase: 'join_game' | 'sit_then_stand', { user }: UserEvent) {
  const known = view.table.getUserWithUserID(user.name);
  const name = known && GameUtils.formatName(known.strTRName);
  if (name) view.dealHint2.addHint(LanguageData.t(`label_text.${phrase}`, { name }));
}

/** Message handlers for users who enter or leave the room or their seat. */
export const createSeatHandlers = (view: TableView): TableHandlers => ({
  UserSitDown: (arrival: UserEvent) => {
    if (isMe(arrival)) view.onTableInit();
    else seatUser(view, arrival);
    announce(view, 'join_game', arrival);
  },
  UserEnterRoom: (arrival: UserEvent) => {
    if (seatUser(view, arrival)) announce(view, 'join_game', arrival);
  },

  UserStandUp: (arrival: UserEvent) => {
    if (!view.getSeatWithUserId(arrival.user.name))
      LogUtil.err('RezUrideTableController', 'Can not found the stand up user');
    removeUser(view, arrival);
    if (view.isWatching) view.stopDealCardEffect();
    announce(view, 'sit_then_stand', arrival);
  },
  UserExitRoom: (arrival: UserEvent) => {
    // The player's own exit is handled by `Rooms`, not by the table.
    if (!isMe(arrival)) removeUser(view, arrival);
  },

  /** Updates the points. At the end of a hand, they change only when the result is shown. */
  UserUpdate: () => {
    // All states after `DISCARD` belong to the end of a hand.
    if (view.state <= DISCARD) view.refreshPlayerPointLabel();
  },

  rummymydrop: ({ final }: Answer<'rummymydrop'>) => view.getSeatWithUserId(String(final))?.onUserDrop(0),
});
