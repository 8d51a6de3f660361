import { UIInfo } from '#data/UIInfo';
import type { Label } from '#engine/label';
import type { Picture } from '#engine/picture';
import { BaseComponent } from '#framework/ui/RootComponent';
import type { TarvelUser } from '#model/TarvelUser';
import { ITarvel } from '#network/ITarvel';
import { getHeadIcon } from './headIcon';

/** Who sits in a seat: portrait, name and points. A tap tells more of him. */
export class RezUrideTarvPlayerView extends BaseComponent {
  static override readonly className: string = 'RezUrideTarvPlayerView';

  imgIcon!: Picture;
  lblName!: Label;
  lblPoints!: Label;
  trUser: TarvelUser | null = null;

  onUserSitDown(user: TarvelUser) {
    this.trUser = user;
    this.node.active = true;
    this.imgIcon.frame = getHeadIcon(user);
    this.lblName.string = user.userId === ITarvel.getCurPlayer()?.userId ? 'You' : user.strTRName;
  }

  onUserStandUp() {
    this.trUser = null;
    this.node.active = false;
  }

  showPoints(points: number, needScore: number) {
    this.lblPoints.string = `Score ${points}${needScore > 0 ? ` / ${needScore}` : ''}`;
  }

  onBtnPlayerClicked() {
    if (!this.trUser || ITarvel.isGuideMode()) return;
    if (!ITarvel.isTrainingMode()) ITarvel.sendMsg('getUserInfo', { i: Number(this.trUser.userId) });
    else if (this.trUser === ITarvel.getCurTable()?.getUserWithPlayerID(1))
      this.gameCore.uiMng.openUI(UIInfo.GIN_RUMMY_TRAINING_PLAYER_INFO);
  }
}
