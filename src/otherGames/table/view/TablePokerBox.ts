import { ROOM_TYPE } from '#data/VornixConfig';
import { schedule, unschedule } from '#engine/schedule';
import { BaseComponent } from '#framework/ui/RootComponent';
import { pokerCard } from '#game/hand/RezUridePokerCard';
import { getCurrentRoom, getCurrentTable } from '../currentRecords';
import { flyNode, SEAT_POSITIONS, POT_POSITION } from './flights';

const CARDS_PER_SEAT = 3;
const CARD_SCALE = 0.38;

/** Deals three cards to each seat, one card at a time. */
export class TablePokerBox extends BaseComponent {
  static override readonly className: string = 'TablePokerBox';

  /** Seconds between two cards. */
  dealInterval = 0.3;
  #seatIds: readonly number[] = [];
  #dealtCount = 0;
  #arrivedCount = 0;
  #onArrive: (seatId: number) => void = () => {};
  #onFinish: () => void = () => {};

  /** Skips seats that are not taking part in the round. */
  startDealCard(seatIds: readonly number[], onArrive: (seatId: number) => void, onFinish: () => void) {
    const table = getCurrentTable();
    const seats = table?.contrller?.arrSeat ?? [];
    this.#seatIds = seatIds.filter((seatId) => table?.isRoundPartner(seats[seatId]?.trUser?.userId ?? ''));
    this.#dealtCount = this.#arrivedCount = 0;
    this.#onArrive = onArrive;
    this.#onFinish = onFinish;
    this.node.active = true;
    schedule(this, this.#dealNextCard, this.dealInterval);
  }

  get isDealComplete() {
    return this.#dealtCount >= CARDS_PER_SEAT * this.#seatIds.length;
  }

  #dealNextCard() {
    if (this.isDealComplete) {
      unschedule(this, this.#dealNextCard);
      if (!this.#seatIds.length) this.#finishDeal();
      return;
    }
    const isFirstCard = this.#dealtCount < this.#seatIds.length;
    const seatId = this.#seatIds[this.#dealtCount % this.#seatIds.length]!;
    this.#dealtCount++;
    this.gameCore.gameMng.playAudioEffect('deal');
    const card = pokerCard({ scale: CARD_SCALE });
    if (isFirstCard && getCurrentRoom()?.roomType === ROOM_TYPE.JOKER) card.cardSprite.frame = 'card/joker';
    flyNode(this.node.parent!, card.node, {
      startPoint: POT_POSITION,
      endPoint: SEAT_POSITIONS[seatId]!,
      flightSeconds: 0.35,
      onArrive: () => this.#onCardArriveSeat(seatId),
    });
  }

  #onCardArriveSeat(seatId: number) {
    this.#onArrive(seatId);
    this.#arrivedCount++;
    if (this.#arrivedCount === CARDS_PER_SEAT * this.#seatIds.length) this.#finishDeal();
  }

  #finishDeal() {
    this.node.active = false;
    this.#onFinish();
  }
}
