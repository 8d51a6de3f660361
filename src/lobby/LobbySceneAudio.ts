import { BaseSceneAudio } from '#framework/widgets/BaseSceneAudio';
import { eventMusic, eventSounds, loopedMusic } from '#game/scene/eventSounds';
import { getEffectSounds } from '#game/scene/RezUrideSceneAudio';

/** Maps sound names to files, for the lobby and the views that open from it. Some sounds share a file. */
export class LobbySceneAudio extends BaseSceneAudio {
  static override readonly className: string = 'LobbySceneAudio';

  override readonly clips = {
    popup: 'click',
    button: 'click',
    lobbypopup: 'panel',
    bonus: 'coins-fly',
    fly_coin: 'coins-fly',
    fly_diamond: 'gems-fly',
    openbook: 'book-open',
    book_unlock: 'unlock',
    gamestart: 'match-found',
    matchtick: 'tick',
  };
  override readonly rareClips = {
    levelup: 'level-up',
    fly_reward: 'prize',
    winners: 'win',
    collection_claim: 'reveal',
    coin: 'coin',
    pennybank_flycoin: 'coin',
    pennybank_break: 'piggy-break',
    wheelspin1: 'wheel-spin',
    wheelwin1: 'wheel-win',
    wheelspin2: 'wheels-spin',
    wheelwin2: 'wheel-win',
    wheelreward: 'prize',
    ...eventSounds,
    ...getEffectSounds('gin'),
  };
  protected override readonly preloadDelay = 1;
  override readonly music = {
    background: loopedMusic('music-lobby', 34.386),
    ...eventMusic,
  };
}
