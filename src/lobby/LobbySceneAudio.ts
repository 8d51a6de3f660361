import { BaseSceneAudio } from '#framework/widgets/BaseSceneAudio';

export class LobbySceneAudio extends BaseSceneAudio {
  static override readonly className: string = 'LobbySceneAudio';

  override readonly clips = {
    popup: 'window-open',
    lobbypopup: 'panel',
    fly_coin: 'coins-fly',
    openbook: 'book-open',
    book_unlock: 'unlock',
    gamestart: 'match-found',
    matchtick: 'tick',
  };
  override readonly music = { background: { file: 'music-lobby', from: 0.1, to: 34.386 } };
}
