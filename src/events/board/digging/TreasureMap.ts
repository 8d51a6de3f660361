import { Component } from '#engine/component';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { Picture } from '#engine/picture';
import { splitSiteNumber } from '#rules/events/digging';

/** Shows the player's progress on a map of the dig sites. On the first level, the map includes the final chest. */
export class TreasureMap extends Component {
  static override readonly className: string = 'TreasureMap';

  background!: Picture;
  sites: readonly Picture[] = [];
  playerMarker!: Node;
  chest!: Node;
  title!: Label;

  /** Shows the map for a dig site. `siteNumber` is the server's number, which keeps counting up across levels. */
  show(siteNumber: number) {
    const { site, level } = splitSiteNumber(siteNumber);
    this.title.string = `Level ${level}-${site}`;
    this.background.frame = level === 1 ? 'island/map' : 'island/map-later';
    this.chest.active = level === 1;
    this.sites.forEach((siteIcon, index) => {
      siteIcon.frame = index + 1 < site ? 'island/scene-done' : 'island/scene';
    });
    const { x, y } = this.sites[site - 1]!.node;
    this.playerMarker.setPosition(x, y);
  }
}
