import { giftSounds } from '#game/table/gifts/giftArrivals';
import { eventMusic, eventSounds } from './eventSounds';
import { BaseSceneAudio } from '#framework/widgets/BaseSceneAudio';

/** Sounds for the winner's effects, starting with effect id 1. Null means the default gin or undercut sound. */
const EFFECT_SOUNDS = [
  null,
  'gin-gentle',
  'gin-coins',
  'gin-water',
  'gin-fireworks',
  'gin-storm',
  'gin-gentle',
  'gin-gentle',
  'gin-gentle',
  'gin-fireworks',
  'gin-storm',
  'gin-space',
  null,
  'gin-gentle',
  'gin-coins',
  'gin-gentle',
];
export const getEffectSounds = (kind: 'gin' | 'undercut') =>
  Object.fromEntries(EFFECT_SOUNDS.map((sound, i) => [`result_${kind}${i + 1}`, sound ?? kind]));

/** Table sounds by name. Several names may share a file. */
export class RezUrideSceneAudio extends BaseSceneAudio {
  static override readonly className: string = 'RezUrideSceneAudio';

  override readonly clips = {
    popup: 'click',
    gamestart: 'match-found',
    countdown: 'countdown',
    matchtick: 'tick',
    lobbypopup: 'panel',
    pass: 'lift',
    discard: 'discard',
    discard_last: 'knock',
    draw: 'draw',
    drawupcard: 'draw',
    myturn: 'turn',
    group: 'meld',
    deal: 'deal',
    showMyCards: 'flip',
    moveCard: 'lift',
    tip: 'message',
    turnCard: 'flip',
    sortCard: 'sort',
    selectCard: 'lift',
    showCommonCard: 'flip',
    showUpCard: 'flip',
    collectionAppear: 'reveal',
    chat: 'message',
    lesson_note: 'count',
    win: 'win',
    lose: 'lose',
    result_cardapear: 'deal',
    result_twocrash: 'knock',
    result_scorefly: 'lift',
    result_scoreup: 'count',
    result_shownum: 'count',
    result_numberplusandfly: 'coins',
    levelup: 'level-up',
    fly_coin: 'coins-fly',
    fly_diamond: 'gems-fly',
    fly_reward: 'prize',
    collection_claim: 'reveal',
    result_gin1: 'gin',
    result_undercut1: 'undercut',
  };
  override readonly rareClips = {
    coin: 'coin',
    pennybank_flycoin: 'coin',
    pennybank_break: 'piggy-break',
    ...giftSounds,
    ...eventSounds,
    ...getEffectSounds('gin'),
    ...getEffectSounds('undercut'),
  };
  override readonly music = eventMusic;
}
