import { call, delay } from '#engine/actions';
import { REWARD } from '#data/rewards';
import type { S2C_Reward } from '#network/protocol/generated/messages';
import { KEY_COINS } from '#rules/events/mothersDay';
import { MothersDayRewardView, PRIZE_DELAY } from './MothersDayRewardView';

/**
 * The boxes in the orchard version of the Mother's Day event. One of them may contain the key to the next basket of
 * apples or, after the last basket, to the chest.
 */
export class RezUrideMotherDayRewardView extends MothersDayRewardView<'claimmotherday'> {
  static override readonly className: string = 'RezUrideMotherDayRewardView';

  protected override readonly commands = { claim: 'claimmotherday', profile: 'motherday' } as const;
  protected override readonly tokenPicture = 'icon/key';

  protected override getActualReward(reward: S2C_Reward) {
    const isWorthCoins = !reward.type && this.event?.bigWinClaimed;
    return isWorthCoins ? { type: REWARD.COINS, count: KEY_COINS } : reward;
  }

  protected override flyToken() {
    const { uiMng } = this.gameCore;
    this.flyToStation(
      this.level + 1,
      () => uiMng.dispatch('motherDayUnlockItemFly', this.level),
      call(() => uiMng.dispatch('motherDayPlayUnlock', this.level)),
      delay(this.isLastStation ? 0.8 + PRIZE_DELAY : 0.8),
      call(() => {
        if (this.isLastStation) this.showBigWin();
        else this.closeUI();
      }),
    );
  }
}
