import type { Skeleton } from '#engine/skeleton/skeleton';
import type { CollectState, CollectTask } from '#model/events/CollectState';
import type { TarvelPlayer } from '#model/TarvelPlayer';
import type { GiftSign } from '../GiftSign';
import { GiftsView } from '../GiftsView';

/** Id of the gift that contains a table design. */
const SUIT_GIFT = 3;
/** Id of the gin effect in the table design. */
const SUIT_GIN_EFFECT = 7;

/**
 * The main view of the Thanksgiving event. The player wins turkeys in games and exchanges them for the gifts in three
 * covered dishes, one dish after another.
 */
export class RezUrideThanksGiving2021View extends GiftsView {
  static override readonly className: string = 'RezUrideThanksGiving2021View';

  protected override readonly viewOptions = { stateCommand: 'thanksDayActivity', music: null } as const;
  protected override readonly claimCommand = 'claimThanksDayActivity';

  dishes: readonly { readonly spine: Skeleton; readonly sign: GiftSign }[] = [];
  /** X position of the claim button for each dish. */
  buttonPositions: readonly number[] = [];

  protected override findEvent = ({ festivalProfile }: TarvelPlayer) => festivalProfile.thanksgivingState;

  protected override showEvent({ gifts, next: nextGift, candy }: CollectState) {
    this.claimBtn.node.active = false;
    this.dishes.forEach(({ spine, sign }, index) => {
      const gift = gifts[index];
      const isNext = !!gift && gift === nextGift;
      const isReady = isNext && candy >= gift.needCounts;
      sign.show(gift, { owned: isNext ? candy : null, isReady: false });
      spine.play(!gift || gift.hasClaimed ? 'served' : `${isReady ? 'ready' : 'closed'}${index + 1}`, true);
      if (!isReady) return;
      this.claimBtn.node.active = true;
      this.claimBtn.node.x = this.buttonPositions[index]!;
    });
    this.presentRewards();
  }

  onClaimBtnClk() {
    const { event } = this;
    const gift = event?.next;
    if (!gift || event.candy < gift.needCounts) return;
    const { spine } = this.dishes[event.gifts.indexOf(gift)]!;
    this.claimGift(gift, () => {
      this.claimBtn.node.active = false;
      spine.play(`open${event.gifts.indexOf(gift) + 1}`);
      spine.queue('served', true);
      this.presentRewards();
    });
  }

  protected override openRewardView({ giftId }: CollectTask) {
    if (giftId !== SUIT_GIFT) return null;
    const profile = this.openGinEffect(SUIT_GIN_EFFECT);
    this.closeUI();
    return profile;
  }
}
