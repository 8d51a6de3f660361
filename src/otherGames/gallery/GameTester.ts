import { guestUser } from '#developer/testUsers';
import { TestPanel } from '#developer/TestPanel';
import { ITarvel } from '#network/ITarvel';
import type { ServerRoom, ServerUser } from '#network/protocol/events';
import { getCurrentTable } from '../table/currentRecords';
import { simulateMessage } from '../table/messages';
import type { ThreeCardSeat } from '../table/view/ThreeCardSeat';

const CARDS = { 1: 11, 2: 22, 3: 33 };

const room: ServerRoom = {
  id: 44,
  name: 'New York #0',
  groupId: 'WT1',
  isPasswordProtected: false,
  variables: {},
};
const me: ServerUser = { ...guestUser, variables: { ...guestUser.variables, i: { value: '22' } } };
const somebody: ServerUser = {
  name: '900002',
  playerId: 2,
  isItMe: false,
  variables: { ...guestUser.variables, n: { value: 'Sam' }, i: { value: '9' } },
};

/** Developer panel with buttons that simulate messages at a three-card table and show a seat's effects. */
export class GameTester extends TestPanel {
  static override readonly className: string = 'GameTester';

  protected override readonly tests = {
    'Player enters': () => ITarvel.onMsgReceived('UserEnterRoom', { room, user: somebody }),
    'Player leaves': () => ITarvel.onMsgReceived('UserExitRoom', { room, user: somebody }),
    'I sit down': () => ITarvel.onMsgReceived('UserSitDown', { room, user: me }),
    'I stand up': () => ITarvel.onMsgReceived('UserStandUp', { room, user: me }),
    'Round ready': () => simulateMessage('starttime', { i: 5 }),
    'Round start': () => simulateMessage('start', { bankerId: 1, startId: 2 }),
    'Reset table': () => getCurrentTable()?.contrller?.resetTable(),
    Pack: this.#createSeatTest((seat) => seat.onUserPack()),
    Win: this.#createSeatTest((seat) => seat.onUserWin()),
    Lose: this.#createSeatTest((seat) => seat.onUserLose()),
    'Side show': this.#createSeatTest((seat) => seat.onUserSide()),
    See: this.#createSeatTest((seat) => seat.onUserSee(), true),
    'Side lost': this.#createSeatTest((seat) => seat.onUserSideLose(), true),
    'Side won': this.#createSeatTest((seat) => seat.onUserSideWin(), true),
  };

  /**
   * Returns a test that calls `showEffect` with the first occupied seat. `dealsCards` gives that player three cards
   * first.
   */
  #createSeatTest(showEffect: (seat: ThreeCardSeat) => void, dealsCards = false) {
    return () => {
      const seat = getCurrentTable()?.contrller?.arrSeat.find(({ trUser }) => trUser);
      if (!seat) return;
      if (dealsCards) seat.trUser!.role?.setUserCard({ id: seat.playerId, cards: CARDS });
      showEffect(seat);
    };
  }
}
