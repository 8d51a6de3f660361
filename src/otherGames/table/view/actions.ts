import { TABLE_STATE, UI_TABLE_STATE, USER_STATE } from '#data/VornixConfig';
import { LogUtil } from '#framework/util/LogUtil';
import { getCurrentRoom, getCurrentTable } from '../currentRecords';
import type { MessageAdditions, S2C_Gamble } from '../messages';
import type { ThreeCardController } from './ThreeCardController';
import type { ThreeCardSeat } from './ThreeCardSeat';

const { RUNNING, SHOW, RESULT, AWARD } = UI_TABLE_STATE;

/** Data for an action, taken from the message that started it. The message determines which fields are set. */
export type ActionData = MessageAdditions & Partial<S2C_Gamble> & { id?: number; next_id?: number };

/** Steps of a round that actions can wait for. */
export type RoundStep =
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
  /** Returns the step that has to finish first, or null to play the action immediately. */
  waitsFor?(view: ThreeCardController): RoundStep | null;
  /** Plays the action. If `duration` is not set, the action has to call `end` itself. */
  play(view: ThreeCardController, data: ActionData, command: string, end: () => void): void;
  /** Duration in seconds, or a function that returns it for a given command. */
  duration?: number | ((command: string) => number);
  /** The step of the round that this action completes. */
  finishedStep?: RoundStep;
}

const getAwaitedDealStep = ({ state }: ThreeCardController) => (state === RUNNING ? null : 'dealfinish');

const getSeats = (view: ThreeCardController, playerIds: readonly number[] = []) =>
  playerIds.map((id) => view.getSeatWithPlayerId(id)).filter((seat) => seat !== null);

const forEachSeat = (
  view: ThreeCardController,
  playerIds: readonly number[] | undefined,
  callback: (seat: ThreeCardSeat) => void,
) => getSeats(view, playerIds).forEach(callback);

function collectStake(view: ThreeCardController, { playerId = 0, num = 0, newPool, pool }: ActionData) {
  const seat = view.getSeatWithPlayerId(playerId);
  if (seat) view.dealer.collectStake(seat.seatId, num, newPool ?? pool ?? 0);
  return seat;
}

const showAllCards: TableAction['play'] = (view, { arrWinerID = [], arrLoserID = [] }) =>
  forEachSeat(view, [...arrWinerID, ...arrLoserID], (seat) => seat.onUserShow());

/**
 * The actions at a three-card table. Each action starts when its message arrives, or once the step it is waiting for is
 * over. Several actions can run at once.
 */
const tableActions = {
  BetBoot: {
    play(view, { arrPartnerID = [] }) {
      const boot = getCurrentRoom()?.profile.nBootAmount ?? 0;
      getSeats(view, arrPartnerID).forEach((seat, index) => {
        seat.onUserBet(boot);
        view.dealer.collectBoot(seat.seatId, boot, boot * (index + 1));
      });
    },
    duration: 1,
    finishedStep: 'startdeal',
  },
  DealCard: {
    play: (view, { arrPartnerID }, _, end) =>
      view.dealer.startDealCard(
        getSeats(view, arrPartnerID).map(({ seatId }) => seatId),
        (seatId) => view.onDealCard(seatId),
        end,
      ),
    finishedStep: 'dealfinish',
  },

  UserBet: {
    waitsFor: getAwaitedDealStep,
    play(view, data) {
      view.getSeatWithPlayerId(data.playerId!)?.onUserBet(data.num);
      collectStake(view, data);
    },
    duration: 1,
  },
  UserBetShow: {
    waitsFor: getAwaitedDealStep,
    play: (view, data) => collectStake(view, data)?.onUserBet(data.num),
    duration: 0.3,
  },
  UserBetSide: {
    waitsFor: getAwaitedDealStep,
    play(view, data) {
      const seat = collectStake(view, data);
      seat?.onUserBet(data.num);
      seat?.onUserSide();
      forEachSeat(view, data.earlyId ? [data.earlyId] : [], (seat) => seat.onUserSide());
    },
    duration: 0.3,
  },
  UserSeen: {
    waitsFor: getAwaitedDealStep,
    play(view, { playerId }) {
      view.getSeatWithPlayerId(playerId!)?.onUserSee();
      if (view.state === RUNNING) view.arrSeat[0]!.onOtherUpdate();
    },
    duration: 1,
  },
  UserSeeCard: {
    play: (view, { id }) => view.getSeatWithPlayerId(id!)?.onUserSee(),
    duration: 1,
    finishedStep: 'seefinish',
  },
  UserPack: {
    waitsFor: getAwaitedDealStep,
    play(view, { playerId }) {
      const seat = view.getSeatWithPlayerId(playerId!);
      if (seat) view.playSound('pack');
      seat?.onUserPack();
    },
    duration: 1,
  },

  UserSidePack: {
    waitsFor: getAwaitedDealStep,
    play: (view, { arrLoserID }) => forEachSeat(view, arrLoserID, (seat) => seat.onUserSidePack()),
    duration: 1,
  },
  UserSideShow: {
    waitsFor: getAwaitedDealStep,
    play: showAllCards,
    duration: 1,
    finishedStep: 'sideshowfinish',
  },
  UserSideResult: {
    play(view, { arrWinerID, arrLoserID }) {
      forEachSeat(view, arrWinerID, (seat) => seat.onUserSideWin());
      forEachSeat(view, arrLoserID, (seat) => seat.onUserSideLose());
    },
    duration: 1,
  },

  TablePotLimit: {
    play: (view, _, command) => view.potLimitBar.onUserShow(command),
    duration: 1,
    finishedStep: 'potlimitfinish',
  },
  UserShowCard: {
    waitsFor(view) {
      if (view.state !== RUNNING) return 'dealfinish';
      return getCurrentTable()?.bPotLimit ? 'potlimitfinish' : null;
    },
    play: showAllCards,
    duration: 1,
    finishedStep: 'showfinish',
  },
  TableShowResult: {
    waitsFor: ({ bWaitShow, state }) => (bWaitShow && state !== SHOW ? 'seefinish' : null),
    play(view, data, command) {
      const table = getCurrentTable();
      view.dealer.onRoundResult(command, data);
      forEachSeat(view, data.arrWinerID ?? table?.arrWinerID, (seat) => {
        view.playSound('win');
        seat.onUserWin();
      });
      forEachSeat(view, data.arrLoserID ?? table?.arrLoserID, (seat) => seat.onUserLose());
    },
    duration: 1,
    finishedStep: 'resultfinish',
  },
  TableShowAwards: {
    waitsFor: ({ state }) => (state === RESULT ? null : 'resultfinish'),
    play(view, data) {
      const table = getCurrentTable();
      if (!table) return;
      view.dealer.tablePool.onRoundAwards(table.arrAwardID.length * (data.num ?? table.awardAmount));
      forEachSeat(view, table.arrAwardID, (seat) => {
        view.dealer.sendAwardsToSeat(seat.seatId, table.awardAmount);
        seat.onUserAwards();
      });
    },
    duration: 1,
    finishedStep: 'awardsfinish',
  },
  UserExp: {
    waitsFor: ({ state }) => (state === AWARD ? null : 'awardsfinish'),
    play(view, { roundID = 0 }, command) {
      LogUtil.info('UserExpAction', `Round Finish! ${roundID}`);
      if (command === 'finish') view.ownSeat?.onRoundFinish();
    },
    duration: (command) => (command === 'finish' ? 3 : 2),
    finishedStep: 'expfinish',
  },

  UserNext: {
    waitsFor: getAwaitedDealStep,
    play(view, { next_id = getCurrentTable()?.nextID }) {
      view.dealer.onRoundRunning();
      view.getSeatWithPlayerId(getCurrentTable()?.bankerID ?? 0)?.setBanker(true);
      view.showTurn(next_id ?? 0);
    },
    duration: 0,
  },
  TableReset: {
    play(_, { roundID = 0 }) {
      LogUtil.info('TableResetAction', `Round Reset Table! ${roundID}`);
    },
    duration: 0,
  },
  /**
   * Marks the players who had already packed (given up their hands) when the logged-in player returned to the table.
   * Currently unused.
   */
  TableRefresh: {
    play(view) {
      if (getCurrentTable()?.state !== TABLE_STATE.RUNNING) return;
      view.state = RUNNING;
      for (const seat of view.arrSeat)
        if (seat.trUser?.role?.refreshstate === USER_STATE.PACKED) seat.onUserPack();
    },
    duration: 0.01,
  },
  /** Updates the whole table to show the current state of the round. */
  TableSet: {
    play: (view) => view.showCurrentRound(),
    duration: 0,
  },
} satisfies Record<string, TableAction>;

export type ActionName = keyof typeof tableActions;

export const getAction = (name: ActionName): TableAction => tableActions[name];
