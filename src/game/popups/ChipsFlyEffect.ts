import { type BalanceChange, CURRENCY_KIND } from '#core/GameCore';
import { Command } from '#data/Command';
import { call, delay, fadeIn, moveTo, runAction, scaleTo, together } from '#engine/actions';
import { quadIn } from '#engine/easing';
import type { Place } from '#engine/node';
import { screen } from '#engine/screen';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { BaseEffect } from '#framework/ui/BaseEffect';
import { GameUtils } from '#framework/util/GameUtils';

export interface Flight {
  readonly change: BalanceChange;
  readonly kind: CURRENCY_KIND;
  /** In the scene, whose origin is the centre of the screen. */
  readonly from: Place;
}

const COINS = { icon: 'icon/coin', sound: 'fly_coin', left: 98 };

/** `left` is where the table shows the balance, from the edge of the screen. */
const KINDS = {
  [CURRENCY_KIND.COINS]: { ...COINS, event: Command.UI_CMD_CHIPS_CHANGE },
  [CURRENCY_KIND.GEMS]: {
    icon: 'icon/gem-stone',
    sound: 'fly_diamond',
    left: 281,
    event: Command.UI_CMD_GEMS_CHANGE,
  },
  [CURRENCY_KIND.TOKENS]: { ...COINS, event: Command.UI_CMD_TOKENS_CHANGE },
};
const TOP = 35;

const COUNT = 10;
const SIZE = 46;
const SPREAD = 100;

const scatter = () => (Math.random() - 0.5) * SPREAD;

/** Carries a gain to its balance, which hears of it only when the last coin lands. */
export class ChipsFlyEffect extends BaseEffect {
  static override readonly className: string = 'ChipsFlyEffect';

  flight!: Flight;

  override setInitData(flight: Flight) {
    this.flight = flight;
  }

  override start() {
    const { kind, from } = this.flight;
    const { icon, sound, left } = KINDS[kind];
    const to = { x: left - screen.width / 2, y: screen.height / 2 - TOP };
    this.gameCore.gameMng.playAudioEffect(sound);
    for (let i = 0; i < COUNT; i++) {
      const coin = picture(icon, {
        x: from.x + scatter(),
        y: from.y + scatter(),
        width: SIZE,
        height: SIZE,
        opacity: 0,
      }).node;
      this.node.addChild(coin);
      runAction(
        coin,
        delay(0.08 * i),
        call(() => (coin.opacity = 255)),
        together(moveTo(0.7, to.x, to.y, quadIn), scaleTo(0.7, 0.9)),
        call(() => {
          coin.destroy();
          if (i === COUNT - 1) this.#land(to);
        }),
      );
    }
  }

  #land({ x, y }: Place) {
    const { change, kind } = this.flight;
    const { uiMng } = this.gameCore;
    uiMng.dispatch(Command.UI_CMD_RESUME_CHIPS_REFRESH);
    uiMng.dispatch(KINDS[kind].event, change);

    const gain = text(`+${GameUtils.formatNumberWithRules(change.change)}`, 'title', {
      x,
      y: y - 44,
      align: 'left',
      ink: 'amount',
      opacity: 0,
    }).node;
    this.node.addChild(gain);
    runAction(
      gain,
      fadeIn(0.3),
      delay(0.2),
      call(() => this.closeUI()),
    );
  }
}
