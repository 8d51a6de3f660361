import { BaseSceneAudio } from '#framework/widgets/BaseSceneAudio';

/** Sixteen of each, which sound the same so far. */
const winnersEffects = (sound: string) =>
  Object.fromEntries(Array.from({ length: 16 }, (_, i) => [`result_${sound}${i + 1}`, sound] as const));

/** The sounds at the table. Names without a file of their own share one that fits. */
export class RezUrideSceneAudio extends BaseSceneAudio {
  static override readonly className: string = 'RezUrideSceneAudio';

  override readonly clips = {
    popup: 'window-open',
    gamestart: 'shuffle',
    countdown: 'tick',
    pass: 'lift',
    discard: 'discard',
    discard_last: 'knock',
    draw: 'draw',
    drawupcard: 'draw',
    myturn: 'turn',
    group: 'meld',
    turnCard: 'flip',
    sortCard: 'sort',
    selectCard: 'lift',
    showCommonCard: 'flip',
    showUpCard: 'flip',
    collectionAppear: 'gem',
    win: 'win',
    lose: 'lose',
    result_cardapear: 'deal',
    result_twocrash: 'knock',
    result_scorefly: 'lift',
    result_scoreup: 'count',
    result_shownum: 'count',
    result_numberplusandfly: 'coins',
    levelup: 'level-up',
    fly_coin: 'coins',
    fly_diamond: 'gem',
    fly_reward: 'coins',
    collection_claim: 'gem',
    ...winnersEffects('gin'),
    ...winnersEffects('undercut'),
  };
}
