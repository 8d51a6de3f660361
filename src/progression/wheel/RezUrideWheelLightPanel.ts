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
    this.#flashLights(0.5);
  }

  showWinLightAnimation() {
    this.#flashLights(0.05);
  }

  #flashLights(intervalSeconds: number) {
    this.showLight();
    schedule(this, this.showLight, intervalSeconds);
  }

  stopLightAnimation() {
    unschedule(this);
    for (const light of this.lightNodes) light.active = false;
  }
}
