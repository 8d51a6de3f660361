import { Component } from '#engine/component';
import { schedule } from '#engine/schedule';
import type { RezUridePetDragonItem } from './RezUridePetDragonItem';
import { pickRandom, SPOTS } from './valleySpots';

const SPECIAL_MOVE_CHANCE = 0.8;

/** The valley where the player's dragons live. */
export class DragonPark extends Component {
  static override readonly className: string = 'DragonPark';

  dragons: readonly RezUridePetDragonItem[] = [];

  override onLoad() {
    schedule(this, this.moveRandomDragon, 1);
  }

  findDragon(id: number | null) {
    return this.dragons.find(({ dragonId }) => dragonId === id) ?? null;
  }

  findFreeSpot() {
    return pickRandom(SPOTS, (spot) => !this.dragons.some((dragon) => dragon.spot === spot));
  }

  /** Shows the dragons that have hatched. Dragons that are already visible stay where they are. */
  show(dragonIds: readonly (number | null)[]) {
    for (const dragonId of dragonIds) {
      const dragon = this.findDragon(dragonId);
      if (!dragon || dragon.node.active) continue;
      dragon.node.active = true;
      // A newly hatched dragon got its place while it was being presented. Keep this place and the dragon's direction.
      if (dragon.spot) continue;
      const spot = this.findFreeSpot();
      if (spot) dragon.placeAt(spot);
      if (Math.random() < 0.5) dragon.node.scaleX *= -1;
    }
  }

  /** Called every second to make a random dragon move to another place or perform its special move. */
  moveRandomDragon() {
    const dragon = pickRandom(this.dragons, ({ node, isBusy }) => node.active && !isBusy);
    if (!dragon) return;
    if (dragon.kind.specialMove && Math.random() < SPECIAL_MOVE_CHANCE) {
      dragon.playSpecialMove();
      return;
    }
    const spot = this.findFreeSpot();
    if (spot && dragon.spot) dragon.goTo(spot);
  }
}
