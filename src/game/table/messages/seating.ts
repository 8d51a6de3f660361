import { UI_RUMMYTABLE_STATE } from '#data/VornixConfig';
import { GameUtils } from '#framework/util/GameUtils';
import { LanguageData } from '#framework/util/LanguageData';
import { LogUtil } from '#framework/util/LogUtil';
import { ITarvel } from '#network/ITarvel';
import type { Answer, Events } from '#network/protocol/types';
import type { TableHandlers, TableView } from '#game/table/TableView';

const { WAIT, READY, DISCARD } = UI_RUMMYTABLE_STATE;

type Arrival = Pick<Events['UserSitDown'], 'user'>;

const isMe = ({ user }: Arrival) => user.name === ITarvel.getCurPlayer()?.userId;

/** The player's own place, or another's while he only watches. His hand outlives it that he is seated again. */
function takeOwnSide({ table, centerSeat, isOffline, isWatching }: TableView) {
  if (isWatching) centerSeat.clearSeat();
  centerSeat.node.active = !isWatching;
  centerSeat.playerId = isOffline ? 1 : isWatching ? 0 : table.getBeginPlayerID();
}

/** Whoever comes takes the first free seat: opposite, or for a watcher also on his own side. */
function findSeat(view: TableView, playerId: number) {
  if (playerId <= 0) return null;
  const free = view.arrSeat.find(({ trUser, isBelow }) => !trUser && (view.isWatching || !isBelow));
  return view.getSeatWithPlayerId(playerId) ?? free ?? null;
}

const crown = (view: TableView) => {
  for (const seat of view.seats) seat.updateGameCrown();
};

export function seatAll(view: TableView) {
  takeOwnSide(view);
  for (const seat of view.arrSeat) seat.clearSeat();
  for (const user of view.table.getUserList())
    findSeat(view, user.rummyrole?.playerId ?? 0)?.onUserSitDown(user);
  crown(view);
}

/** Answers whether there is a seat for him. */
function seat(view: TableView, { user }: Arrival) {
  // He may come from another seat.
  view.getSeatWithUserId(user.name)?.clearSeat();
  const known = view.table.getUserWithUserID(user.name);
  const seat = findSeat(view, user.playerId ?? 0);
  if (!known || !seat) return false;
  seat.onUserSitDown(known);
  crown(view);
  return true;
}

function leave(view: TableView, { user }: Arrival) {
  view.getSeatWithUserId(user.name)?.clearSeat();
  takeOwnSide(view);
  // Who only watches from now on sees the free ones.
  for (const seat of view.arrSeat) if (!seat.trUser) seat.clearSeat();
  crown(view);
  if (view.state === READY && view.table.getSitUserCount() < 2) view.state = WAIT;
  if (view.state === WAIT) view.hintBar.clearHint();
}

function say(view: TableView, phrase: 'join_game' | 'sit_then_stand', { user }: Arrival) {
  const known = view.table.getUserWithUserID(user.name);
  const name = known && GameUtils.formatName(known.strTRName);
  if (name) view.dealHint2.addHint(LanguageData.t(`label_text.${phrase}`, { name }));
}

/** Who comes and who leaves. */
export const seating = (view: TableView): TableHandlers => ({
  UserSitDown: (arrival: Arrival) => {
    if (isMe(arrival)) view.onTableInit();
    else seat(view, arrival);
    say(view, 'join_game', arrival);
  },
  UserEnterRoom: (arrival: Arrival) => {
    if (seat(view, arrival)) say(view, 'join_game', arrival);
  },

  UserStandUp: (arrival: Arrival) => {
    if (!view.getSeatWithUserId(arrival.user.name))
      LogUtil.err('RezUrideTableController', 'Can not found the stand up user');
    leave(view, arrival);
    if (view.isWatching) view.stopDealCardEffect();
    say(view, 'sit_then_stand', arrival);
  },
  UserExitRoom: (arrival: Arrival) => {
    // What comes of the player's own exit is not up to the table.
    if (!isMe(arrival)) leave(view, arrival);
  },

  /** What a hand has brought shows with its result, not before. */
  UserUpdate: () => {
    // All states after a discard belong to the end of a hand.
    if (view.state <= DISCARD) view.refreshPlayerPointLabel();
  },

  rummymydrop: ({ final }: Answer<'rummymydrop'>) => view.getSeatWithUserId(String(final))?.onUserDrop(0),
});
