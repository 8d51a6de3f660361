import { BeachView } from '#events/board/digging/BeachView';
import type { Spot } from '#events/board/digging/Spot';
import { toPrize } from '#core/rewards/prizes';
import { GameUtils } from '#framework/util/GameUtils';
import type { JoyParkState } from '#model/events/JoyParkState';
import { PARK_GIFT, parkPrice } from '#rules/events/joyPark';
import type { TarvelPlayer } from '#model/TarvelPlayer';

const LAST_TENT = 6;

/**
 * Another version of the amusement park event, in which players dig for prizes in one tent after the other. Currently
 * unused.
 */
export class RezUrideJoyParkTentView extends BeachView<JoyParkState> {
  static override readonly className: string = 'RezUrideJoyParkTentView';

  protected override readonly traits = {
    profile: 'getJoyParkAct',
    firstBonus: 'claimInitJoyParkActReward',
  } as const;
  protected override readonly rules = {
    hint: 'Play to earn more tokens.',
    gift: 'claimJoyParkActActBoxGift',
    giftPrize: { picture: 'pile/coins-6', text: GameUtils.formatNumber(PARK_GIFT) },
  } as const;

  protected override find = ({ festivalProfile }: TarvelPlayer) => festivalProfile.joyParkState;

  protected override draw(event: JoyParkState) {
    this.showCount(event);
    const left = this.beach.spots.filter(
      ({ number }) => number <= event.boxCount && !event.claimedPosList.has(number),
    );
    this.beach.show(event.curSceneId || 1, new Map(left.map(({ number }) => [number, number % 7])));
    this.chestButton.node.active = !event.claimBoxGift;
    this.offerFirstBonus(event);
  }

  protected override count = ({ joyCoinCount }: JoyParkState) => joyCoinCount;

  protected override pay(event: JoyParkState) {
    const price = parkPrice(event.curSceneId);
    if (event.joyCoinCount < price) return false;
    event.joyCoinCount -= price;
    return true;
  }

  protected override askFor(spot: Spot, event: JoyParkState) {
    this.earn(spot.button, 'unlockJoyParkActPos', { i: spot.number }, (found) => {
      // If the server has refused to open the spot, it has not taken any coins. Request the current state to correct
      // the displayed number.
      if (found.claim) this.dig(spot, event, found.isPass ? 'key' : toPrize(found.rewardId, found.rewardNum));
      else this.askState();
    });
  }

  protected override isGiftDue = ({ curSceneId, claimBoxGift }: JoyParkState) =>
    curSceneId === LAST_TENT && !claimBoxGift;
}
