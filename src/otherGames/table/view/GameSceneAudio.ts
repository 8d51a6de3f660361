import { BaseSceneAudio } from '#framework/widgets/BaseSceneAudio';

/** The sounds of a three-card table. */
export class GameSceneAudio extends BaseSceneAudio {
  static override readonly className: string = 'GameSceneAudio';

  override readonly clips = {
    popup: 'click',
    bet: 'coin',
    addbet: 'coins',
    countdown: 'tick',
    deal: 'deal',
    myturn: 'turn',
    pack: 'discard',
    see: 'flip',
    sideshow: 'reveal',
    win: 'win',
    levelup: 'level-up',
    tip: 'coins-fly',
  };
}

declare module '#core/SoundName' {
  interface Sounds {
    threeCards: keyof GameSceneAudio['clips'];
  }
}
