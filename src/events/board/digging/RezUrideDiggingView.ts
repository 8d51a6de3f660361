import { performWithDelay } from '#engine/actions';
import type { Label } from '#engine/label';
import type { Skeleton } from '#engine/skeleton/skeleton';
import type { Touch } from '#engine/touch';
import { EventView } from '#events/EventView';
import type { Panel } from '#events/Panel';
import type { PrizePanel } from '#events/PrizePanel';
import { toPrize, type Prize } from '#core/rewards/prizes';
import type { DiggingState } from '#model/events/DiggingState';
import type { TarvelPlayer } from '#model/TarvelPlayer';
import type { S2C_UnlockDiggingPos } from '#network/protocol/generated/messages';
import type { Beach } from './Beach';
import type { TreasureMap } from './TreasureMap';
import { siteOf, SITES_OF_A_LEVEL } from './sites';
import type { Spot } from './Spot';

const GRAND_CHEST = { picture: 'pile/coins-6', text: '20,000' };
/** By code; the amount says the same. */
const SPADES = [21, 22, 23];

const KEY = 3.4;
const READING = 2;

/** A beach full of treasures: each spade digs one of them, until the key to the next beach is found. */
export class RezUrideDiggingView extends EventView<DiggingState> {
  static override readonly className: string = 'RezUrideDiggingView';

  protected override readonly traits = {
    profile: 'getDiggingAct',
    firstBonus: 'claimInitDiggingReward',
  } as const;

  countLabel!: Label;
  map!: TreasureMap;
  beach!: Beach;
  prizePanel!: PrizePanel;
  keyPanel!: Panel;
  foundKey!: Skeleton;

  /** From the tap until its prize has been seen. */
  #isDigging = false;
  #hasAskedForChest = false;

  protected override find = ({ festivalProfile }: TarvelPlayer) => festivalProfile.diggingState;

  protected override draw(event: DiggingState) {
    this.#isDigging = false;
    this.countLabel.string = String(event.spadeCount);
    const { site } = siteOf(event.curSceneId);
    this.map.show(event.curSceneId);
    const left = event.mapState.filter(({ claim }) => !claim);
    this.beach.show(site, new Map(left.map(({ pos, showId }) => [pos ?? 0, showId])));
    // Whoever left between the last key and its chest still gets it.
    const isChestDue = event.curSceneId > SITES_OF_A_LEVEL && !event.claimBoxGift;
    if (isChestDue && !this.#hasAskedForChest) this.#openChest();
    else this.offerFirstBonus(event);
  }

  protected override guide() {
    this.beach.point();
  }

  // A dig

  onItemBtnClk(spot: Spot, touch: Touch) {
    const { event } = this;
    if (!event || this.#isDigging) return;
    this.beach.hand.active = false;
    if (event.spadeCount <= 0) {
      this.tip.tell('Win matches to get shovels.', touch);
      return;
    }
    this.#isDigging = true;
    event.spadeCount--;
    this.countLabel.string = String(event.spadeCount);
    this.gameCore.gameMng.balances.expect('unlockDiggingPos', this);
    this.request(spot.button, 'unlockDiggingPos', { i: spot.number }, (found) => {
      // Nothing was dug, and only the server knows why: it has not taken the spade either.
      if (found.claim) this.#dig(spot, found);
      else this.askState();
    });
  }

  #dig(spot: Spot, found: S2C_UnlockDiggingPos) {
    const { event } = this;
    const entry = event?.mapState.find(({ pos }) => pos === spot.number);
    if (entry) entry.claim = true;
    const spades = SPADES.indexOf(found.rewardId ?? 0) + 1;
    if (event) event.spadeCount += spades;

    this.beach.dig(spot, () => {
      if (found.getPassKey) this.#showKey();
      else
        this.#showPrize(
          spades ? { picture: 'icon/shovel', text: `+${spades}` } : toPrize(found.rewardId, found.rewardNum),
        );
    });
  }

  #showPrize(prize: Prize | null) {
    this.gameCore.gameMng.playAudioEffect('digging_get_reward');
    this.prizePanel.show(prize ? [prize] : [], { for: READING, onClosed: () => this.#end() });
  }

  #end() {
    this.#isDigging = false;
    this.#letFly();
    this.countLabel.string = String(this.event?.spadeCount ?? 0);
  }

  #letFly() {
    this.gameCore.gameMng.balances.release(this, { x: 0, y: 0 });
  }

  // The key, and what it opens

  #showKey() {
    this.keyPanel.open();
    this.foundKey.play('baozha_yaoshi');
    this.gameCore.gameMng.playAudioEffect('digging_get_key');
    performWithDelay(this.node, KEY, () => {
      this.keyPanel.close();
      const { event } = this;
      if (!event) return;
      if (siteOf(event.curSceneId).site === SITES_OF_A_LEVEL && !event.claimBoxGift) this.#openChest();
      else this.beach.clear(() => this.askState());
    });
  }

  #openChest() {
    const { balances } = this.gameCore.gameMng;
    this.#hasAskedForChest = this.#isDigging = true;
    balances.expect('claimDiggingActBoxGift', this);
    this.request(this.map.chestButton, 'claimDiggingActBoxGift', null, ({ claimBoxGift }) => {
      if (!claimBoxGift) return this.askState();
      this.gameCore.gameMng.playAudioEffect('digging_open_box');
      this.prizePanel.show([GRAND_CHEST], {
        onClosed: () => {
          this.#letFly();
          this.askState();
        },
      });
    });
  }

  onBoxBtnClick(touch: Touch) {
    if (!this.#isDigging) this.tip.tell('Pass all levels to win Grand Rewards!', touch);
  }
}
