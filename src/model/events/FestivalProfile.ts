import type { Handlers, VXObject } from '#framework/VXObject';
import { ITarvel } from '#network/ITarvel';
import { PlayerRecord } from '../PlayerRecord';
import { BalloonState } from './BalloonState';
import { EasterState, HalloweenState, ThanksgivingState } from './CollectState';
import { DiggingState } from './DiggingState';
import { JoyParkState } from './JoyParkState';
import { NewYearState } from './NewYearState';
import { GinasBoosterState, GoldPromotionState, LevelPromotion, TreasurePromotionState } from './paidEvents';
import { PetState } from './PetState';
import { SnakeState } from './SnakeState';
import { ValentineState } from './ValentineState';

/**
 * The limited-time events. Each has a record of its own, which takes the event's messages and answers for it:
 * `festivalProfile.petState.isOpen`. Here is what concerns several of them.
 */
export class FestivalProfile extends PlayerRecord {
  readonly halloweenState = new HalloweenState(this.player);
  readonly thanksgivingState = new ThanksgivingState(this.player);
  readonly easterState = new EasterState(this.player);
  readonly newYearState = new NewYearState(this.player);
  readonly diggingState = new DiggingState(this.player);
  readonly valentineState = new ValentineState(this.player);
  readonly joyParkState = new JoyParkState(this.player);
  readonly balloonState = new BalloonState(this.player);
  readonly petState = new PetState(this.player);
  readonly snakeState = new SnakeState(this.player);
  readonly goldPromotionState = new GoldPromotionState(this.player);
  readonly treasurePromotionState = new TreasurePromotionState(this.player);
  readonly ginasBoosterState = new GinasBoosterState(this.player);
  readonly levelPromotion = new LevelPromotion(this.player);

  /** How the server is asked for the events, in the order of their numbers there, from 1. */
  readonly #events = [
    { event: this.newYearState, request: 'getNewYearAct' },
    { event: this.diggingState, request: 'getDiggingAct' },
    { event: this.valentineState, request: 'getValentineAct' },
    { event: this.joyParkState, request: 'getJoyParkAct' },
    { event: this.balloonState, request: 'getHotAirBallAct' },
    { event: this.petState, request: 'getFeedPetAct' },
    { event: this.snakeState, request: 'getSnakeChessAct' },
    { event: this.goldPromotionState, request: 'getGoldPromotionAct' },
    { event: this.treasurePromotionState, request: 'getTreasurePromotionAct' },
    { event: this.ginasBoosterState, request: 'getZaduPromotionAct' },
  ] as const;

  override readonly arrCmdHandler: Handlers = {
    getAllAct: ({ actInfo }) => {
      for (const { actId, startTime, endTime } of Object.values(actInfo)) {
        // The first two say themselves when they end, and the lobby asks for them anyway.
        const known = actId !== null && actId > 2 ? this.#events[actId - 1] : undefined;
        if (!known) continue;
        known.event.start = startTime ?? 0;
        known.event.finish = endTime ?? 0;
        if (known.event.isOpen) ITarvel.sendMsg(known.request);
      }
    },

    /** Something has changed: the open events are asked for anew. */
    refreshAct: () => {
      for (const { event, request } of this.#events) if (event.isOpen) ITarvel.sendMsg(request);
    },
    ginresult: (gains) => {
      const candy = gains.halloweenCandy ?? 0;
      this.halloweenState.candy += candy;
      this.thanksgivingState.candy += candy;
      this.easterState.candy += candy;
      this.newYearState.curScore += gains.newYearScore ?? 0;
      this.newYearState.curWinNum = gains.newYearWinNum || this.newYearState.curWinNum;
      this.diggingState.spadeCount += gains.diggingAddSpade ?? 0;
      this.valentineState.curFlowers += gains.valentineAddFlower ?? 0;
      this.joyParkState.joyCoinCount += gains.joyParkCoinCount ?? 0;
      this.balloonState.mileageCount += gains.hotAirMileageCount ?? 0;
      this.balloonState.raiseMeter(gains.hotAirDropRate);
      this.petState.addElements(gains.feedPetElementMap);
      this.snakeState.curDiggingCount += gains.snakeChessDiggingcount ?? 0;
    },
  };

  readonly #records: readonly VXObject[] = [
    this.halloweenState,
    this.thanksgivingState,
    this.easterState,
    ...this.#events.map(({ event }) => event),
    this.levelPromotion,
  ];

  override onMsgReceived(command: string, data: unknown) {
    super.onMsgReceived(command, data);
    for (const record of this.#records) record.onMsgReceived(command, data);
  }
}
