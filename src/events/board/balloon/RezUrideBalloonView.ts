import {
  call,
  delay,
  fadeIn,
  fadeOut,
  glide,
  moveBy,
  performWithDelay,
  runAction,
  sequence,
  stopActions,
  together,
  type Action,
} from '#engine/actions';
import type { Button } from '#engine/button';
import { quadInOut } from '#engine/easing';
import type { Label } from '#engine/label';
import { Node } from '#engine/node';
import { screen } from '#engine/screen';
import { EventView } from '#events/EventView';
import type { PrizePanel } from '#events/PrizePanel';
import { toPrizes, type Prize } from '#core/rewards/prizes';
import { inLine } from '#framework/pieces/inLine';
import { picture } from '#framework/pieces/picture';
import { headline } from '#framework/pieces/text';
import { GameUtils } from '#framework/util/GameUtils';
import type { ScrollUpLabel } from '#framework/widgets/labels';
import type { BalloonState } from '#model/events/BalloonState';
import type { TarvelPlayer } from '#model/TarvelPlayer';
import { ITarvel } from '#network/ITarvel';
import type { KeyMapMessage, S2C_HotAirBallActFly } from '#network/protocol/generated/messages';
import { isChest, LAP, wayTo } from './flight';
import type { RezUrideBalloonRewardItem } from './RezUrideBalloonRewardItem';
import type { Sky } from './Sky';

const STEP = 0.5;
/** The balloon stops before a chest, and goes on once that is empty. */
const CHEST_GAP = 60;
const OPENING = 0.5;
const READING = 1.3;
const COINS = 1;

/** A balloon flies all the miles that have been won, from prize to prize. */
export class RezUrideBalloonView extends EventView<BalloonState> {
  static override readonly className: string = 'RezUrideBalloonView';

  protected override readonly traits = {
    profile: 'getHotAirBallAct',
    firstBonus: 'claimInitHotAirActMileage',
    music: 'balloon_bgm',
    isAskedOnClose: true,
  } as const;

  sky!: Sky;
  strip!: Node;
  /** Hang ahead: whoever has gone by hangs again further on. */
  items: readonly RezUrideBalloonRewardItem[] = [];
  /** Carries the flight: whatever ends it stops this node's actions. */
  balloon!: Node;
  /** The flight asks for itself; this stands for its button. */
  flight!: Button;
  milesLabel!: Label;
  leftLabel!: ScrollUpLabel;
  wonLabel!: ScrollUpLabel;
  gainLabel!: Label;
  hint!: Node;
  /** Explains the first flight, where one does not begin by itself. */
  guidePanel!: Node;
  prizePanel!: PrizePanel;

  #way = 0;
  /** Where the balloon is; the record knows already where it is going. */
  #step = 0;
  #won = 0;
  /** The step whose chest has been asked for. */
  #claimedAt = 0;

  protected override find = ({ festivalProfile }: TarvelPlayer) => festivalProfile.balloonState;

  protected override draw(event: BalloonState) {
    stopActions(this.balloon);
    const { step, mileageMul, mileageCount, actTotalGold } = event;
    this.#won = actTotalGold;
    this.#step = step;
    this.leftLabel.initNumber(mileageCount * mileageMul);
    this.wonLabel.initNumber(actTotalGold);
    this.#hang(step);
    this.#fly(wayTo(step), step * mileageMul);
    this.hint.active = false;
    if (event.hasStepBox) {
      // Refused, it is not asked for again before the view opens anew.
      if (this.#claimedAt !== step) this.#claimChest();
    } else if (!event.claimInitReward) this.offerFirstBonus(event);
    else if (mileageCount > 0) this.#start();
    else this.hint.active = true;
  }

  /** The prizes ahead of a step. */
  #hang(step: number) {
    this.items.forEach((item, index) => (item.step = step + 1 + index));
  }

  #fly(way: number, miles: number) {
    this.#way = way;
    this.strip.x = 618 - screen.width / 2 - way;
    this.sky.miles = miles;
    this.milesLabel.string = `${Math.floor(miles)} mi`;
  }

  /** From where it is to another place on the way, in so many seconds. */
  #glide(seconds: number, way: number, miles: number, easing = quadInOut): Action {
    return (node, run) => {
      const [fromWay, fromMiles] = [this.#way, this.sky.miles];
      const set = (share: number) =>
        this.#fly(fromWay + (way - fromWay) * share, fromMiles + (miles - fromMiles) * share);
      return glide(seconds, set, easing)(node, run);
    };
  }

  // The flight

  #start() {
    const { event } = this;
    if (!event) return;
    const { step, mileageMul } = event;
    this.request(this.flight, 'hotAirBallActFly', null, (answer) => this.#follow(answer, step, mileageMul));
  }

  onGuideBtnClk() {
    this.guidePanel.active = false;
    if (this.event?.mileageCount) this.#start();
  }

  #follow({ finalStep, hotAirBallFlyReward }: S2C_HotAirBallActFly, from: number, perStep: number) {
    const to = finalStep ?? from;
    if (to <= from) {
      this.hint.active = true;
      return;
    }
    const prizes = new Map(
      Object.values(hotAirBallFlyReward).map(({ pos, flyReward }) => [pos, Object.values(flyReward)]),
    );
    const steps = Array.from({ length: to - from }, (_, index) => from + 1 + index);
    const isClaimed = (step: number) => step % LAP === 0;
    // What lies behind a chest that has to be claimed is flown to once that is done.
    const last = steps.find(isClaimed);
    const legs = steps.filter((step) => last === undefined || step <= last);
    runAction(
      this.balloon,
      ...legs.map((step) => {
        const list = prizes.get(step) ?? [];
        const passed = call(() => {
          this.#step = step;
          this.leftLabel.endNumber = (to - step) * perStep;
        });
        return sequence(
          isChest(step) ? this.#meetChest(step, list, perStep) : this.#meetCoin(step, list, perStep),
          passed,
        );
      }),
      call(() => (last === undefined ? this.askState() : this.#claimChest())),
    );
  }

  #itemOf = (step: number) => this.items.find((item) => item.step === step);

  #meetCoin(step: number, list: readonly KeyMapMessage[], perStep: number): Action {
    const { gameMng } = this.gameCore;
    return together(
      this.#glide(STEP, wayTo(step), step * perStep, (share) => share),
      sequence(
        delay(STEP / 2),
        call(() => {
          ITarvel.sendMsg('hotAirBallActPosReward', { i: step });
          this.#itemOf(step)?.collect();
        }),
        delay(STEP / 4),
        call(() => {
          gameMng.playAudioEffect('balloon_coin');
          this.#showGain(list);
          // It has gone by, and hangs again ahead.
          const item = this.#itemOf(step);
          if (item) item.step = step + this.items.length;
        }),
      ),
    );
  }

  #meetChest(step: number, list: readonly KeyMapMessage[], perStep: number): Action {
    const { gameMng } = this.gameCore;
    const isClaimed = step % LAP === 0;
    const before = this.#glide(0.3, wayTo(step - 1) + CHEST_GAP, (step - 0.4) * perStep);
    const open = call(() => {
      ITarvel.sendMsg('hotAirBallActPosReward', { i: step });
      this.#itemOf(step)?.open();
      gameMng.playAudioEffect(isClaimed ? 'balloon_big_box' : 'balloon_small_box');
      if (!isClaimed)
        performWithDelay(this.node, OPENING, () => {
          this.#pop(toPrizes(list));
          this.#showGain(list);
        });
    });
    if (isClaimed) return sequence(before, delay(OPENING), open, delay(1.5));
    return sequence(
      before,
      delay(OPENING),
      open,
      delay(2.5),
      this.#glide(1, wayTo(step), step * perStep),
      call(() => {
        const item = this.#itemOf(step);
        if (item) item.step = step + this.items.length;
      }),
    );
  }

  #showGain(list: readonly KeyMapMessage[]) {
    const coins = list.find(({ key }) => key === COINS)?.value;
    if (!coins) return;
    this.#won += coins;
    this.wonLabel.endNumber = this.#won;
    const { gainLabel } = this;
    stopActions(gainLabel.node);
    gainLabel.string = `+${GameUtils.formatNumberWithRules(coins)}`;
    gainLabel.node.opacity = 255;
    runAction(gainLabel.node, delay(0.4), fadeOut(0.3));
  }

  /** Rises out of a chest. */
  #pop(prizes: readonly Prize[]) {
    const tiles = prizes.map(({ picture: frame, text }) =>
      new Node({ width: 120, height: 110 }).add(
        picture(frame, { y: 16, width: 96, height: 96 }),
        headline(text, 26, '#34187E', { y: -44, ink: 'amount' }),
      ),
    );
    const made = inLine({ x: 748 - screen.width / 2, y: 100, gap: 8 }, ...tiles);
    made.opacity = 0;
    this.sky.node.parent!.add(made);
    runAction(
      made,
      together(moveBy(0.3 + READING + 0.3, 0, 60), sequence(fadeIn(0.3), delay(READING), fadeOut(0.3))),
      call((node) => node.destroy()),
    );
  }

  #claimChest() {
    this.#claimedAt = this.#step;
    this.earn(this.flight, 'claimHotAirActStepBox', null, ({ claimBoxGift, boxReward }) => {
      if (!claimBoxGift) return this.askState();
      this.prizePanel.show(toPrizes(Object.values(boxReward)), {
        onClosed: () => {
          this.letFly();
          const miles = this.#step * (this.event?.mileageMul ?? 1);
          runAction(
            this.balloon,
            this.#glide(1, wayTo(this.#step), miles),
            call(() => this.askState()),
          );
        },
      });
    });
  }
}
