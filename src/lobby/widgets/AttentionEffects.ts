import {
  call,
  delay,
  repeatForever,
  rotateTo,
  runAction,
  scaleTo,
  sequence,
  parallel,
} from '#engine/actions';
import { Component } from '#engine/component';
import { backOut, quadOut } from '#engine/easing';
import type { Node } from '#engine/node';

/** Seconds to wait after a picture has started to move. */
const PAUSE_SECONDS = 5;

/** Makes a picture grow and tilt briefly to draw attention to it. */
function attractAttention(picture: Node) {
  const { scale, angle } = picture;
  runAction(
    picture,
    parallel(scaleTo(0.18, scale * 1.1, scale * 1.1, quadOut), rotateTo(0.18, angle - 5, quadOut)),
    rotateTo(0.16, angle + 4),
    parallel(scaleTo(0.3, scale, scale, backOut), rotateTo(0.3, angle, backOut)),
  );
}

/** Moves the game mode pictures from time to time to draw the player's attention to them. */
export class AttentionEffects extends Component {
  static override readonly className: string = 'Beckoning';

  /** Pictures on the game mode buttons, except those for tournaments and training. */
  readonly modePictures: Node[] = [];
  tournamentPicture: Node | null = null;
  trainingPicture: Node | null = null;

  override start() {
    this.#keepMovingPictures(
      1,
      PAUSE_SECONDS,
      () => this.modePictures[Math.floor(this.modePictures.length * Math.random())],
    );
    this.#keepMovingPictures(1.5, PAUSE_SECONDS, () => this.tournamentPicture);
    this.#keepMovingPictures(4, 1, () => this.trainingPicture);
  }

  /** Keeps moving pictures, with pauses between them. `getPicture` chooses the next one each time. */
  #keepMovingPictures(
    secondsBefore: number,
    secondsAfter: number,
    getPicture: () => Node | null | undefined,
  ) {
    const movePicture = call(() => {
      const picture = getPicture();
      if (picture) attractAttention(picture);
    });
    runAction(this.node, repeatForever(sequence(delay(secondsBefore), movePicture, delay(secondsAfter))));
  }
}
