import type { Node } from '#engine/node';
import { schedule, unschedule } from '#engine/schedule';
import { BaseComponent } from '#framework/ui/RootComponent';

/** The lamps around the wheel. Every other lamp is lit, and `showLight` swaps them. */
export class RezUrideWheelLightPanel extends BaseComponent {
  static override readonly className: string = 'RezUrideWheelLightPanel';

  lightNodes: readonly Node[] = [];
  showFlag = false;

  showLight() {
    this.showFlag = !this.showFlag;
    this.lightNodes.forEach((light, index) => (light.active = index % 2 === Number(this.showFlag)));
  }

  showSpinLightAnimation() {
    this.#flash(0.5);
  }

  showWinLightAnimation() {
    this.#flash(0.05);
  }

  #flash(seconds: number) {
    this.showLight();
    schedule(this, this.showLight, seconds);
  }

  stopLightAnimation() {
    unschedule(this);
    for (const light of this.lightNodes) light.active = false;
  }
}
