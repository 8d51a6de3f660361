import { Component } from '#engine/component';
import { schedule } from '#engine/schedule';
import type { RezUridePetDragonItem } from './RezUridePetDragonItem';
import { pickWhere, SPOTS } from './spots';

const ACT_CHANCE = 0.8;

/** The valley's ground, on which the dragons live. */
export class DragonPark extends Component {
  static override readonly className: string = 'DragonPark';

  dragons: readonly RezUridePetDragonItem[] = [];

  override onLoad() {
    schedule(this, this.wander, 1);
  }

  find(id: number | null) {
    return this.dragons.find(({ dragonId }) => dragonId === id) ?? null;
  }

  findSpot() {
    return pickWhere(SPOTS, (spot) => !this.dragons.some((dragon) => dragon.spot === spot));
  }

  /** Those that have hatched are there from now on; who is there already stays where he is. */
  show(ids: readonly (number | null)[]) {
    for (const id of ids) {
      const dragon = this.find(id);
      if (!dragon || dragon.node.active) continue;
      dragon.node.active = true;
      // Who has just been welcomed has his spot, and looks as he did then.
      if (dragon.spot) continue;
      const spot = this.findSpot();
      if (spot) dragon.settle(spot);
      if (Math.random() < 0.5) dragon.node.scaleX *= -1;
    }
  }

  /** Each second one of them may do something. */
  wander() {
    const dragon = pickWhere(this.dragons, ({ node, isBusy }) => node.active && !isBusy);
    if (!dragon) return;
    if (dragon.kind.act && Math.random() < ACT_CHANCE) {
      dragon.act();
      return;
    }
    const spot = this.findSpot();
    if (spot && dragon.spot) dragon.goTo(spot);
  }
}
