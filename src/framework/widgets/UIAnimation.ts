import { Component } from '#engine/component';
import type { Picture } from '#engine/picture';
import { scheduleOnce, unschedule } from '#engine/schedule';

/** Shows a series of pictures, one after the other. */
export class UIAnimation extends Component {
  static override readonly className: string = 'UIAnimation';

  sprite!: Picture;
  spriteFrameList: string[] = [];
  /** Seconds per picture. */
  duration = 0.1;
  is_loop = true;
  is_play_onload = false;
  is_destroy = false;
  /** Seconds before the animation starts. */
  timeDelay = 0;
  /** Pause after each round, in seconds. Only used if `timeDelay` is set as well. */
  playTimeEndDelay = 0;

  played_time = 0;
  is_playing = false;
  #isHeld = false;

  override start() {
    if (this.is_play_onload) this.play();
  }

  play() {
    if (this.is_loop) this.play_loop();
    else this.play_once();
  }

  play_once() {
    this.#begin(false);
  }

  play_loop() {
    this.#begin(true);
  }

  stop() {
    this.is_playing = false;
    this.played_time = 0;
  }

  #begin(isLoop: boolean) {
    this.is_loop = isLoop;
    if (this.spriteFrameList.length < 2) return;
    this.played_time = 0;
    this.is_playing = true;
    this.#release();
    if (this.timeDelay > 0) this.#hold(this.timeDelay);
  }

  #hold(seconds: number) {
    this.#isHeld = true;
    scheduleOnce(this, this.#release, seconds);
  }

  #release() {
    this.#isHeld = false;
    unschedule(this, this.#release);
  }

  override update(dt: number) {
    if (!this.is_playing || this.#isHeld) return;
    const round = this.duration * this.spriteFrameList.length;
    this.played_time += dt;
    if (this.played_time >= round) {
      if (!this.is_loop) {
        this.stop();
        if (this.is_destroy) this.node.destroy();
        return;
      }
      // A long frame may have covered several rounds.
      this.played_time %= round;
      if (this.timeDelay > 0) this.#hold(this.playTimeEndDelay);
    }
    this.sprite.frame = this.spriteFrameList[Math.floor(this.played_time / this.duration)]!;
  }
}
