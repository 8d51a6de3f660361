import { forever, moveBy, rotateBy, runAction } from '#engine/actions';
import { Component } from '#engine/component';
import type { Node } from '#engine/node';
import type { Button } from '#engine/button';

/** The start screen: log in, or play against the computer. */
export class LoginScene extends Component {
  static override readonly className: string = 'LoginScene';

  rays!: Node;
  clouds!: Node[];
  fbLoginBtnNode!: Button;
  guestLoginBtnNode!: Button;
  offlineBtnNode!: Button;

  override onLoad() {
    runAction(this.rays, forever(rotateBy(60, 360)));
    for (const cloud of this.clouds) runAction(cloud, forever(moveBy(1, 4 * cloud.scale, 0)));
  }
}
