import { scheduleOnce, unschedule } from '#engine/schedule';
import type { Skeleton } from '#engine/skeleton/skeleton';
import { Node } from '#engine/node';
import { layoutRow } from '#framework/pieces/layoutRow';
import { fitInto, picture } from '#framework/pieces/picture';
import { headline } from '#framework/pieces/text';
import { Panel } from './Panel';
import type { Prize } from '#core/rewards/prizes';

const MAX_TILE_SIZE = 190;
const MAX_WIDTH = 760;

export const prizeTile = ({ picture: pictureName, text }: Prize, size: number) => {
  const tile = new Node({ width: size, height: size });
  const image = picture(pictureName, { y: 14 }).node;
  fitInto(image, { width: size - 20, height: size - 50 }, 1.4);
  return tile.add(
    image,
    headline(text, size > 150 ? 46 : 36, '#7A0F45', { y: -size / 2 + 8, textColor: 'amount' }),
  );
};

interface ShowPrizesOptions {
  /** Delay in seconds before the prizes appear. Until then, only the light effect is visible. */
  readonly prizeDelay?: number;
  /** Seconds until the panel closes automatically. By default, it stays open until the player closes it. */
  readonly closeAfter?: number;
  readonly onClosed: () => void;
}

/** Shows prizes that the player has won, in front of a light effect. */
export class PrizePanel extends Panel {
  static override readonly className: string = 'PrizePanel';

  lightEffect!: Skeleton;
  prizes!: Node;
  #onClosed: (() => void) | null = null;

  show(prizes: readonly Prize[], { prizeDelay, closeAfter, onClosed }: ShowPrizesOptions) {
    this.#onClosed = onClosed;
    for (const oldRow of [...this.prizes.children]) oldRow.destroy();
    const tileSize = Math.min(MAX_TILE_SIZE, MAX_WIDTH / Math.max(prizes.length, 1));
    this.prizes.add(layoutRow({ gap: 12 }, ...prizes.map((prize) => prizeTile(prize, tileSize))));
    this.lightEffect.play('animation');
    this.lightEffect.queue('animation2', true);
    this.open(prizeDelay);
    unschedule(this);
    if (closeAfter) scheduleOnce(this, this.closeOnce, closeAfter);
  }

  /**
   * Closes the panel and calls `onClosed`. The button and the timer both call this, so only the first call after `show`
   * has an effect.
   */
  closeOnce() {
    const onClosed = this.#onClosed;
    this.#onClosed = null;
    unschedule(this);
    if (!onClosed) return;
    this.close();
    onClosed();
  }
}
