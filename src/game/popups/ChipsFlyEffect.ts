import { CURRENCY_KIND } from '#core/GameCore';
import type { Flight } from '#core/money/Balances';
import { call, delay, fadeIn, glide, runAction, scaleTo, together, type Action } from '#engine/actions';
import { quadIn } from '#engine/easing';
import type { Node, Place } from '#engine/node';
import { screen } from '#engine/screen';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { BaseEffect } from '#framework/ui/BaseEffect';
import { GameUtils } from '#framework/util/GameUtils';

const COINS = { icon: 'icon/coin', sound: 'fly_coin' };

const KINDS = {
  [CURRENCY_KIND.COINS]: COINS,
  [CURRENCY_KIND.GEMS]: { icon: 'icon/gem-stone', sound: 'fly_diamond' },
  [CURRENCY_KIND.TOKENS]: COINS,
};

const COUNT = 10;
const SIZE = 46;
const SPREAD = 100;

const scatter = () => (Math.random() - 0.5) * SPREAD;

const bump = (bar: Node) => runAction(bar, scaleTo(0.05, 1.15), scaleTo(0.1, 1));

/** Carries a gain to its balance bar, which hears of it only when the last coin lands. */
export class ChipsFlyEffect extends BaseEffect {
  static override readonly className: string = 'ChipsFlyEffect';

  flight!: Flight;
  /** Where the bar stands. Without one, the coins leave the screen. */
  #goal: Place = { x: 0, y: screen.height / 2 + SIZE };

  override setInitData(flight: Flight) {
    this.flight = flight;
  }

  override start() {
    const { kind, from } = this.flight;
    const { icon, sound } = KINDS[kind];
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
        together(this.#approach, scaleTo(0.7, 0.9)),
        call(() => {
          coin.destroy();
          const bar = this.flight.findBar();
          if (bar) bump(bar);
          if (i === COUNT - 1) this.#land();
        }),
      );
    }
  }

  /** The bar may still be sliding in with its view. */
  readonly #approach: Action = (coin, run) => {
    const { x, y } = coin;
    const fly = glide(
      0.7,
      (share) => {
        this.#goal = this.flight.findBar()?.toScene() ?? this.#goal;
        coin.setPosition(x + (this.#goal.x - x) * share, y + (this.#goal.y - y) * share);
      },
      quadIn,
    );
    return fly(coin, run);
  };

  #land() {
    const { change, onLanded } = this.flight;
    onLanded();
    const gain = text(`+${GameUtils.formatNumberWithRules(change.change)}`, 'title', {
      x: this.#goal.x,
      y: this.#goal.y - 44,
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
