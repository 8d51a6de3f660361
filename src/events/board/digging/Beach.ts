import {
  call,
  delay,
  repeatForever,
  moveTo,
  performWithDelay,
  runAction,
  scaleTo,
  sequence,
  stopActions,
} from '#engine/actions';
import { quadIn, quadOut } from '#engine/easing';
import type { Node } from '#engine/node';
import { schedule } from '#engine/schedule';
import type { Skeleton } from '#engine/skeleton/skeleton';
import { BaseComponent } from '#framework/ui/RootComponent';
import { getBeachSpotPosition, getSpotScale } from './spotPositions';
import type { Spot } from './Spot';

const GROW_SECONDS = 0.15;
const STIR_INTERVAL = 4;
const STIR_CHANCE = 0.3;
const TREASURE_HIDE_DELAY = 1;
const DIG_SECONDS = 1.5;
/** The shovel's position relative to the spot where it digs. */
const SHOVEL_OFFSET = { x: 15, y: 65 };
/** Animation of the hand that shows new players where to dig. */
const TAP_ANIMATION = repeatForever(sequence(moveTo(0.35, 0, 15, quadOut), moveTo(0.35, 0, 0, quadIn)));

/** A dig site: treasures in the sand, and the shovel that digs them up. */
export class Beach extends BaseComponent {
  static override readonly className: string = 'Beach';

  spots: readonly Spot[] = [];
  /** The shovel's two parts: the first is drawn behind the treasure, the second in front of it. */
  shovelParts: readonly Skeleton[] = [];
  hand!: Node;
  handPicture!: Node;
  /** Returns where a spot is shown. Other kinds of dig sites replace this, for example with `getTentSpotPosition`. */
  getSpotPosition = getBeachSpotPosition;

  override initComplete() {
    schedule(this, this.moveRandomTreasures, STIR_INTERVAL);
  }

  moveRandomTreasures() {
    const isDigging = this.shovelParts[0]!.node.active;
    for (const spot of this.spots)
      if (spot.node.active && !isDigging && Math.random() < STIR_CHANCE) spot.moveTreasure();
  }

  /**
   * Shows a dig site and cancels any dig in progress. `visibleObjects` maps each remaining spot's number to the number
   * of the object that is visible there.
   */
  show(site: number, visibleObjects: ReadonlyMap<number, number | null>) {
    stopActions(this.node);
    runAction(this.node, scaleTo(GROW_SECONDS, 1));
    this.#hideShovel();
    for (const spot of this.spots) {
      const visibleObject = visibleObjects.get(spot.number);
      spot.node.active = false;
      if (visibleObject === undefined) continue;
      const { x, y } = this.getSpotPosition(site, spot.number);
      spot.node.setPosition(x, y);
      spot.node.scale = getSpotScale(site);
      spot.show(visibleObject);
    }
    this.moveRandomTreasures();
  }

  /** Shows new players where to dig, with a moving hand at the first spot. */
  showWhereToDig() {
    const firstSpot = this.spots[0]!.node;
    this.hand.active = firstSpot.active;
    this.hand.setPosition(firstSpot.x + 40, firstSpot.y - 20);
    stopActions(this.handPicture);
    runAction(this.handPicture, TAP_ANIMATION);
  }

  dig(spot: Spot, onDug: () => void) {
    const { x, y, scale } = spot.node;
    const [backPart, frontPart] = this.shovelParts;
    for (const { node } of this.shovelParts) {
      node.setPosition(x + SHOVEL_OFFSET.x * scale, y + SHOVEL_OFFSET.y * scale);
      node.scale = 0.85 * scale;
      node.active = true;
    }
    // The shovel reaches around the treasure, so draw the treasure between its two parts.
    backPart!.node.zOrder = 2;
    spot.node.zOrder = 3;
    frontPart!.node.zOrder = 4;
    backPart!.play('wajue2');
    frontPart!.play('wajue');
    this.gameCore.gameMng.playAudioEffect('digging');
    performWithDelay(this.node, TREASURE_HIDE_DELAY, () => {
      spot.node.active = false;
      spot.node.zOrder = 1;
    });
    performWithDelay(this.node, DIG_SECONDS, () => {
      this.#hideShovel();
      onDug();
    });
  }

  #hideShovel() {
    for (const { node } of this.shovelParts) node.active = false;
  }

  /** Hides the dig site to make room for the next one. */
  clear(onCleared: () => void) {
    this.gameCore.gameMng.playAudioEffect('digging_next_level');
    runAction(this.node, delay(0.35), scaleTo(GROW_SECONDS, 0), call(onCleared));
  }
}
