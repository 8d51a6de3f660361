import { UIInfo, type UIInfoEntry } from '#data/UIInfo';
import { BaseUI } from '#framework/ui/BaseUI';

/** Announces that an event has started. Its button opens the event's main view. */
export abstract class EventStartView extends BaseUI {
  static override readonly className: string = 'EventStartView';

  /** The main view of the event. Undefined if the event is over. */
  protected abstract readonly view: UIInfoEntry | undefined;

  /**
   * Opens the event. The announcement stays open until the event has loaded, so the player can try again if loading
   * fails.
   */
  onGoBtnClk() {
    const popup = this.view && this.gameCore.uiMng.openUI(this.view);
    if (popup) popup.then(() => this.closeUI());
    else this.closeUI();
  }
}

export class RezUrideDiggingStartView extends EventStartView {
  static override readonly className: string = 'RezUrideDiggingStartView';
  protected override readonly view = UIInfo.DIGGING_VIEW;
}

export class RezUrideSnakeStartView extends EventStartView {
  static override readonly className: string = 'RezUrideSnakeStartView';
  protected override readonly view = UIInfo.SNAKE_VIEW;
}

export class RezUrideBalloonStartView extends EventStartView {
  static override readonly className: string = 'RezUrideBalloonStartView';
  protected override readonly view = UIInfo.BALLOON_VIEW;
}

export class RezUrideJoyParkStartView extends EventStartView {
  static override readonly className: string = 'RezUrideJoyParkStartView';
  protected override readonly view = UIInfo.JOYPARK_VIEW;
}

export class RezUridePetStartView extends EventStartView {
  static override readonly className: string = 'RezUridePetStartView';
  protected override readonly view = UIInfo.PET_VIEW;
}

export class RezUrideEasterStartView extends EventStartView {
  static override readonly className: string = 'RezUrideEasterStartView';
  protected override readonly view = UIInfo.GIN_RUMMY_EASTER_VIEW;
}

export class RezUrideValentine2023StartView extends EventStartView {
  static override readonly className: string = 'RezUrideValentine2023StartView';
  protected override readonly view = UIInfo.VALENTINE_2023_VIEW;
}
