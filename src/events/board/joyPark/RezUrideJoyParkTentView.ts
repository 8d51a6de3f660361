import { BeachView } from '#events/board/digging/BeachView';
import type { Spot } from '#events/board/digging/Spot';
import { toPrize } from '#core/rewards/prizes';
import { GameUtils } from '#framework/util/GameUtils';
import type { JoyParkState } from '#model/events/JoyParkState';
import { PARK_GIFT_COINS, getBoxPrice } from '#rules/events/joyPark';
import type { TarvelPlayer } from '#model/TarvelPlayer';

const LAST_TENT = 6;

/**
 * Another version of the amusement park event, in which players dig for prizes in one tent after another. Currently
 * unused.
 */
export class RezUrideJoyParkTentView extends BeachView<JoyParkState> {
  static override readonly className: string = 'RezUrideJoyParkTentView';

  protected override readonly viewOptions = {
    stateCommand: 'getJoyParkAct',
    firstBonusCommand: 'claimInitJoyParkActReward',
  } as const;
  protected override readonly diggingOptions = {
    tooFewItemsTip: 'Play to earn more tokens.',
    chestCommand: 'claimJoyParkActActBoxGift',
    chestPrize: { picture: 'pile/coins-6', text: GameUtils.formatNumber(PARK_GIFT_COINS) },
  } as const;

  protected override findEvent = ({ festivalProfile }: TarvelPlayer) => festivalProfile.joyParkState;

  protected override showEvent(event: JoyParkState) {
    this.showItemCount(event);
    const remainingSpots = this.beach.spots.filter(
      ({ number }) => number <= event.boxCount && !event.openedPositions.has(number),
    );
    const visibleObjects = new Map(remainingSpots.map(({ number }) => [number, number % 7]));
    this.beach.show(event.curSceneId || 1, visibleObjects);
    this.chestButton.node.active = !event.claimBoxGift;
    this.offerFirstBonus(event);
  }

  protected override countItems = ({ joyCoinCount }: JoyParkState) => joyCoinCount;

  protected override payForDig(event: JoyParkState) {
    const price = getBoxPrice(event.curSceneId);
    if (event.joyCoinCount < price) return false;
    event.joyCoinCount -= price;
    return true;
  }

  protected override requestDig(spot: Spot, event: JoyParkState) {
    this.requestGain(spot.button, 'unlockJoyParkActPos', { i: spot.number }, (answer) => {
      // A refused request costs no coins, so request the current state to correct the displayed number.
      if (answer.claim)
        this.showDigResult(spot, event, answer.isPass ? 'key' : toPrize(answer.rewardId, answer.rewardNum));
      else this.requestState();
    });
  }

  protected override isChestDue = ({ curSceneId, claimBoxGift }: JoyParkState) =>
    curSceneId === LAST_TENT && !claimBoxGift;
}
