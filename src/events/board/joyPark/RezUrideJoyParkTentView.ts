import { performWithDelay } from '#engine/actions';
import type { Label } from '#engine/label';
import type { Skeleton } from '#engine/skeleton/skeleton';
import type { Touch } from '#engine/touch';
import type { Beach } from '#events/board/digging/Beach';
import type { Spot } from '#events/board/digging/Spot';
import { EventView } from '#events/EventView';
import type { Panel } from '#events/Panel';
import type { PrizePanel } from '#events/PrizePanel';
import { toPrize } from '#core/rewards/prizes';
import type { JoyParkState } from '#model/events/JoyParkState';
import { parkPrice } from '#model/events/parkPrice';
import type { TarvelPlayer } from '#model/TarvelPlayer';
import type { S2C_UnlockJoyParkActPos } from '#network/protocol/generated/messages';

const LAST_TENT = 6;
const FINAL_GIFT = { picture: 'pile/coins-6', text: '100,000' };
const KEY = 3.4;
const READING = 2;

/** The fair as a place to dig at: one tent after the other, each with its own spots. No button leads here. */
export class RezUrideJoyParkTentView extends EventView<JoyParkState> {
  static override readonly className: string = 'RezUrideJoyParkTentView';

  protected override readonly traits = {
    profile: 'getJoyParkAct',
    firstBonus: 'claimInitJoyParkActReward',
  } as const;

  countLabel!: Label;
  beach!: Beach;
  prizePanel!: PrizePanel;
  passPanel!: Panel;
  passSpine!: Skeleton;
  #isOpening = false;

  protected override find = ({ festivalProfile }: TarvelPlayer) => festivalProfile.joyParkState;

  protected override draw(event: JoyParkState) {
    this.#isOpening = false;
    this.countLabel.string = String(event.joyCoinCount);
    const spots = Array.from({ length: event.boxCount }, (_, index) => index + 1);
    const left = spots.filter((spot) => !event.claimedPosList.has(spot));
    this.beach.show(event.curSceneId || 1, new Map(left.map((spot) => [spot, spot % 7] as const)));
    this.offerFirstBonus(event);
  }

  protected override guide() {
    this.beach.point();
  }

  onItemBtnClk(spot: Spot, touch: Touch) {
    const { event } = this;
    if (!event || this.#isOpening) return;
    this.beach.hand.active = false;
    const price = parkPrice(event.curSceneId);
    if (event.joyCoinCount < price) {
      this.tip.tell('Play to earn more tokens.', touch);
      return;
    }
    this.#isOpening = true;
    event.joyCoinCount -= price;
    this.countLabel.string = String(event.joyCoinCount);
    this.gameCore.gameMng.balances.expect('unlockJoyParkActPos', this);
    this.request(spot.button, 'unlockJoyParkActPos', { i: spot.number }, (found) => {
      if (found.claim) this.beach.dig(spot, () => (found.isPass ? this.#pass() : this.#show(found)));
      else this.askState();
    });
  }

  #show({ rewardId, rewardNum }: S2C_UnlockJoyParkActPos) {
    const prize = toPrize(rewardId, rewardNum);
    this.gameCore.gameMng.playAudioEffect('digging_get_reward');
    this.prizePanel.show(prize ? [prize] : [], {
      for: READING,
      onClosed: () => {
        this.#isOpening = false;
        this.#letFly();
      },
    });
  }

  #pass() {
    this.passPanel.open();
    this.passSpine.play('baozha_yaoshi');
    this.gameCore.gameMng.playAudioEffect('digging_get_key');
    performWithDelay(this.node, KEY, () => {
      this.passPanel.close();
      this.#letFly();
      const { event } = this;
      if (event?.curSceneId === LAST_TENT && !event.claimBoxGift) this.#claimGift();
      else this.beach.clear(() => this.askState());
    });
  }

  #claimGift() {
    const { gameMng } = this.gameCore;
    gameMng.balances.expect('claimJoyParkActActBoxGift', this);
    this.request(this.beach.spots[0]!.button, 'claimJoyParkActActBoxGift', null, ({ claimBoxGift }) => {
      if (!claimBoxGift) return this.askState();
      gameMng.playAudioEffect('digging_open_box');
      this.prizePanel.show([FINAL_GIFT], {
        onClosed: () => {
          this.#letFly();
          this.askState();
        },
      });
    });
  }

  #letFly() {
    this.gameCore.gameMng.balances.release(this, { x: 0, y: 0 });
  }
}
