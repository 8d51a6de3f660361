import { TABLE_STATE, UI_TABLE_STATE, USER_STATE } from '#data/VornixConfig';
import { LogUtil } from '#framework/util/LogUtil';
import { currentRoom, currentTable } from '../current';
import type { Additions, S2C_Gamble } from '../messages';
import type { ThreeCardController } from './ThreeCardController';
import type { ThreeCardSeat } from './ThreeCardSeat';

const { RUNNING, SHOW, RESULT, AWARD } = UI_TABLE_STATE;

/** Data for an action, taken from the message that started it. Which fields are set depends on the message. */
export type ActionData = Additions & Partial<S2C_Gamble> & { id?: number; next_id?: number };

/** Steps of a round that actions can wait for. */
export type Step =
  | 'startdeal'
  | 'dealfinish'
  | 'seefinish'
  | 'potlimitfinish'
  | 'showfinish'
  | 'sideshowfinish'
  | 'resultfinish'
  | 'awardsfinish'
  | 'expfinish';

interface TableAction {
  /** Returns the step that has to be over first, or null to play immediately. */
  waitsFor?(view: ThreeCardController): Step | null;
  /** Plays the action. If `lasts` is not set, the action has to call `end` itself. */
  play(view: ThreeCardController, data: ActionData, command: string, end: () => void): void;
  /** Duration in seconds. */
  lasts?: number | ((command: string) => number);
  /** The step that is over when this action ends. */
  announces?: Step;
}

const afterDeal = ({ state }: ThreeCardController) => (state === RUNNING ? null : 'dealfinish');

const seatsOf = (view: ThreeCardController, ids: readonly number[] = []) =>
  ids.map((id) => view.getSeatWithPlayerId(id)).filter((seat) => seat !== null);

const each = (
  view: ThreeCardController,
  ids: readonly number[] | undefined,
  show: (seat: ThreeCardSeat) => void,
) => seatsOf(view, ids).forEach(show);

function collectStake(view: ThreeCardController, { playerId = 0, num = 0, newPool, pool }: ActionData) {
  const seat = view.getSeatWithPlayerId(playerId);
  if (seat) view.dealer.collectStake(seat.seatId, num, newPool ?? pool ?? 0);
  return seat;
}

const showAll: TableAction['play'] = (view, { arrWinerID = [], arrLoserID = [] }) =>
  each(view, [...arrWinerID, ...arrLoserID], (seat) => seat.onUserShow());

/**
 * The actions of a three-card table. Each action starts when its message arrives, or when the step that it waits for is
 * over. Several actions can run at the same time.
 */
const tableActions = {
  BetBoot: {
    play(view, { arrPartnerID = [] }) {
      const boot = currentRoom()?.profile.nBootAmount ?? 0;
      seatsOf(view, arrPartnerID).forEach((seat, index) => {
        seat.onUserBet(boot);
        view.dealer.collectBoot(seat.seatId, boot, boot * (index + 1));
      });
    },
    lasts: 1,
    announces: 'startdeal',
  },
  DealCard: {
    play: (view, { arrPartnerID }, _, end) =>
      view.dealer.startDealCard(
        seatsOf(view, arrPartnerID).map(({ seatId }) => seatId),
        (seatId) => view.onDealCard(seatId),
        end,
      ),
    announces: 'dealfinish',
  },

  UserBet: {
    waitsFor: afterDeal,
    play(view, data) {
      view.getSeatWithPlayerId(data.playerId!)?.onUserBet(data.num);
      collectStake(view, data);
    },
    lasts: 1,
  },
  UserBetShow: {
    waitsFor: afterDeal,
    play: (view, data) => collectStake(view, data)?.onUserBet(data.num),
    lasts: 0.3,
  },
  UserBetSide: {
    waitsFor: afterDeal,
    play(view, data) {
      const seat = collectStake(view, data);
      seat?.onUserBet(data.num);
      seat?.onUserSide();
      each(view, data.earlyId ? [data.earlyId] : [], (seat) => seat.onUserSide());
    },
    lasts: 0.3,
  },
  UserSeen: {
    waitsFor: afterDeal,
    play(view, { playerId }) {
      view.getSeatWithPlayerId(playerId!)?.onUserSee();
      if (view.state === RUNNING) view.arrSeat[0]!.onOtherUpdate();
    },
    lasts: 1,
  },
  UserSeeCard: {
    play: (view, { id }) => view.getSeatWithPlayerId(id!)?.onUserSee(),
    lasts: 1,
    announces: 'seefinish',
  },
  UserPack: {
    waitsFor: afterDeal,
    play(view, { playerId }) {
      const seat = view.getSeatWithPlayerId(playerId!);
      if (seat) view.playSound('pack');
      seat?.onUserPack();
    },
    lasts: 1,
  },

  UserSidePack: {
    waitsFor: afterDeal,
    play: (view, { arrLoserID }) => each(view, arrLoserID, (seat) => seat.onUserSidePack()),
    lasts: 1,
  },
  UserSideShow: { waitsFor: afterDeal, play: showAll, lasts: 1, announces: 'sideshowfinish' },
  UserSideResult: {
    play(view, { arrWinerID, arrLoserID }) {
      each(view, arrWinerID, (seat) => seat.onUserSideWin());
      each(view, arrLoserID, (seat) => seat.onUserSideLose());
    },
    lasts: 1,
  },

  TablePotLimit: {
    play: (view, _, command) => view.potLimitBar.onUserShow(command),
    lasts: 1,
    announces: 'potlimitfinish',
  },
  UserShowCard: {
    waitsFor(view) {
      if (view.state !== RUNNING) return 'dealfinish';
      return currentTable()?.bPotLimit ? 'potlimitfinish' : null;
    },
    play: showAll,
    lasts: 1,
    announces: 'showfinish',
  },
  TableShowResult: {
    waitsFor: ({ bWaitShow, state }) => (bWaitShow && state !== SHOW ? 'seefinish' : null),
    play(view, data, command) {
      const table = currentTable();
      view.dealer.onRoundResult(command, data);
      each(view, data.arrWinerID ?? table?.arrWinerID, (seat) => {
        view.playSound('win');
        seat.onUserWin();
      });
      each(view, data.arrLoserID ?? table?.arrLoserID, (seat) => seat.onUserLose());
    },
    lasts: 1,
    announces: 'resultfinish',
  },
  TableShowAwards: {
    waitsFor: ({ state }) => (state === RESULT ? null : 'resultfinish'),
    play(view, data) {
      const table = currentTable();
      if (!table) return;
      view.dealer.tablePool.onRoundAwards(table.arrAwardID.length * (data.num ?? table.awardAmount));
      each(view, table.arrAwardID, (seat) => {
        view.dealer.sendAwardsToSeat(seat.seatId, table.awardAmount);
        seat.onUserAwards();
      });
    },
    lasts: 1,
    announces: 'awardsfinish',
  },
  UserExp: {
    waitsFor: ({ state }) => (state === AWARD ? null : 'awardsfinish'),
    play(view, { roundID = 0 }, command) {
      LogUtil.info('UserExpAction', `Round Finish! ${roundID}`);
      if (command === 'finish') view.ownSeat?.onRoundFinish();
    },
    lasts: (command) => (command === 'finish' ? 3 : 2),
    announces: 'expfinish',
  },

  UserNext: {
    waitsFor: afterDeal,
    play(view, { next_id = currentTable()?.nextID }) {
      view.dealer.onRoundRunning();
      view.getSeatWithPlayerId(currentTable()?.bankerID ?? 0)?.setBanker(true);
      view.showTurn(next_id ?? 0);
    },
    lasts: 0,
  },
  TableReset: {
    play(_, { roundID = 0 }) {
      LogUtil.info('TableResetAction', `Round Reset Table! ${roundID}`);
    },
    lasts: 0,
  },
  /** Marks the players who packed before the player returned to the table. */
  TableRefresh: {
    play(view) {
      if (currentTable()?.state !== TABLE_STATE.RUNNING) return;
      view.state = RUNNING;
      for (const seat of view.arrSeat)
        if (seat.trUser?.role?.refreshstate === USER_STATE.PACKED) seat.onUserPack();
    },
    lasts: 0.01,
  },
  /** Updates the whole table to the current state of the round. */
  TableSet: {
    play: (view) => view.takeOver(),
    lasts: 0,
  },
} satisfies Record<string, TableAction>;

export type ActionName = keyof typeof tableActions;

export const actionOf = (name: ActionName): TableAction => tableActions[name];
