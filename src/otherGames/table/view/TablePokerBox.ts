import { ROOM_TYPE } from '#data/VornixConfig';
import { schedule, unschedule } from '#engine/schedule';
import { BaseComponent } from '#framework/ui/RootComponent';
import { pokerCard } from '#game/hand/RezUridePokerCard';
import { currentRoom, currentTable } from '../current';
import { fly, PLACES, POT } from './flights';

const CARDS = 3;
const SCALE = 0.38;

/** Deals three cards to each seat, one card at a time. */
export class TablePokerBox extends BaseComponent {
  static override readonly className: string = 'TablePokerBox';

  /** Seconds between two cards. */
  dealInterval = 0.3;
  #seats: readonly number[] = [];
  #dealt = 0;
  #arrived = 0;
  #onArrive: (seatId: number) => void = () => {};
  #onFinish: () => void = () => {};

  /** Starts the deal. Seats that do not take part in the round are skipped. */
  startDealCard(seatIds: readonly number[], onArrive: (seatId: number) => void, onFinish: () => void) {
    const table = currentTable();
    const seats = table?.contrller?.arrSeat ?? [];
    this.#seats = seatIds.filter((id) => table?.isRoundPartner(seats[id]?.trUser?.userId ?? ''));
    this.#dealt = this.#arrived = 0;
    this.#onArrive = onArrive;
    this.#onFinish = onFinish;
    this.node.active = true;
    schedule(this, this.#dealNext, this.dealInterval);
  }

  get isDealComplete() {
    return this.#dealt >= CARDS * this.#seats.length;
  }

  #dealNext() {
    if (this.isDealComplete) {
      unschedule(this, this.#dealNext);
      if (!this.#seats.length) this.#finish();
      return;
    }
    const isFirst = this.#dealt < this.#seats.length;
    const seatId = this.#seats[this.#dealt++ % this.#seats.length]!;
    this.gameCore.gameMng.playAudioEffect('deal');
    const card = pokerCard({ scale: SCALE });
    if (isFirst && currentRoom()?.roomType === ROOM_TYPE.JOKER) card.cardSprite.frame = 'card/joker';
    fly(this.node.parent!, card.node, {
      from: POT,
      to: PLACES[seatId]!,
      seconds: 0.35,
      onArrive: () => this.#onCardArriveSeat(seatId),
    });
  }

  #onCardArriveSeat(seatId: number) {
    this.#onArrive(seatId);
    if (++this.#arrived === CARDS * this.#seats.length) this.#finish();
  }

  #finish() {
    this.node.active = false;
    this.#onFinish();
  }
}
