import { Component } from '#engine/component';
import type { Picture } from '#engine/picture';
import { scheduleOnce, unschedule } from '#engine/schedule';

/** Shows a series of pictures one after another. */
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
  /** Pause after each loop, in seconds. Used only if `timeDelay` is set as well. */
  playTimeEndDelay = 0;

  played_time = 0;
  is_playing = false;
  #isPaused = false;

  override start() {
    if (this.is_play_onload) this.play();
  }

  play() {
    if (this.is_loop) this.play_loop();
    else this.play_once();
  }

  play_once() {
    this.#startPlaying(false);
  }

  play_loop() {
    this.#startPlaying(true);
  }

  stop() {
    this.is_playing = false;
    this.played_time = 0;
  }

  #startPlaying(isLoop: boolean) {
    this.is_loop = isLoop;
    if (this.spriteFrameList.length < 2) return;
    this.played_time = 0;
    this.is_playing = true;
    this.#resume();
    if (this.timeDelay > 0) this.#pauseFor(this.timeDelay);
  }

  #pauseFor(seconds: number) {
    this.#isPaused = true;
    scheduleOnce(this, this.#resume, seconds);
  }

  #resume() {
    this.#isPaused = false;
    unschedule(this, this.#resume);
  }

  override update(dt: number) {
    if (!this.is_playing || this.#isPaused) return;
    const loopSeconds = this.duration * this.spriteFrameList.length;
    this.played_time += dt;
    if (this.played_time >= loopSeconds) {
      if (!this.is_loop) {
        this.stop();
        if (this.is_destroy) this.node.destroy();
        return;
      }
      // A long frame may have covered several loops.
      this.played_time %= loopSeconds;
      if (this.timeDelay > 0) this.#pauseFor(this.playTimeEndDelay);
    }
    this.sprite.frame = this.spriteFrameList[Math.floor(this.played_time / this.duration)]!;
  }
}
