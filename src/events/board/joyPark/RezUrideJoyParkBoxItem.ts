import type { Button } from '#engine/button';
import { Component } from '#engine/component';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Skeleton } from '#engine/skeleton/skeleton';

/** A gift box on a shelf in a tent of the amusement park event. */
export class RezUrideJoyParkBoxItem extends Component {
  static override readonly className: string = 'RezUrideJoyParkBoxItem';

  /** Number of the box in its tent, counted from 1. */
  position = 0;
  button!: Button;
  boxSpine!: Skeleton;
  countLabel!: Label;
  priceTag!: Node;
  checkMark!: Node;

  show(isOpened: boolean, price: number) {
    this.countLabel.string = String(price);
    this.boxSpine.node.active = this.priceTag.active = !isOpened;
    this.checkMark.active = isOpened;
    if (!isOpened) this.boxSpine.play('shut', true);
  }

  playOpening() {
    this.priceTag.active = false;
    this.boxSpine.play('opening');
  }

  showAsOpened() {
    this.boxSpine.node.active = false;
    this.checkMark.active = true;
  }
}
