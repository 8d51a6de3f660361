import { Command } from '#data/Command';
import { runtime } from '#data/Config';
import { DAY } from '#data/time';
import { TRIAL_OFFERED } from '#data/timedItems';
import { UIInfo, type UIInfoEntry } from '#data/UIInfo';
import { hasPrefab } from '#engine/prefabFiles';
import { BaseComponent } from '#framework/ui/RootComponent';
import { GameUtils } from '#framework/util/GameUtils';
import { LocalStorage } from '#framework/util/LocalStorage';
import { now } from '#model/now';
import type { TarvelPlayer } from '#model/TarvelPlayer';
import { ITarvel } from '#network/ITarvel';
import { HAS_RATED } from '../popups/Rate';

const { IS_GUIDE_POPUPED, GET_SUIT_BY_VIDEO_SHOW_DATE } = LocalStorage.keys;
const LAST_RATE_OFFER_KEY = 'enter_game_rate_us_last_time';

const RATE_INTERVAL_DAYS = 7;
const RATE_CHANCE = 0.3;
const SUIT_CHANCE = 0.5;

type Moment = 'login' | 'news' | 'return';

/**
 * A popup that the lobby opens automatically if it suits the player. Each offer must itself record that the player has
 * seen it.
 */
interface Offer {
  readonly entry: UIInfoEntry;
  readonly moments: readonly Moment[];
  isDue(player: TarvelPlayer): boolean;
  onQueued?(player: TarvelPlayer): void;
}

const getToday = () => Math.floor(now() / DAY);

const offers: readonly Offer[] = [
  {
    entry: UIInfo.GUIDE_BEGIN_POPUP,
    moments: ['login'],
    isDue: ({ userId, trProfile }) =>
      trProfile.isNewcomer && LocalStorage.getLocalData(`${IS_GUIDE_POPUPED}${userId}`) === null,
    onQueued: ({ gameCore }) => gameCore?.dataAnalysisMng.sendData('Popup_Tutorial'),
  },
  {
    entry: UIInfo.FB_LOGIN_REWARD_VIEW,
    moments: ['login', 'return'],
    isDue: ({ gameCore }) => gameCore?.gameMng.gotFBLoginBonus ?? false,
    onQueued: ({ gameCore }) => {
      if (gameCore) gameCore.gameMng.gotFBLoginBonus = false;
    },
  },
  {
    entry: UIInfo.DISCARD_PROMOTE_VIEW,
    moments: ['login', 'news'],
    isDue: ({ trProfile }) => trProfile.showCardsCloseTime === TRIAL_OFFERED,
  },
  {
    entry: UIInfo.RATE,
    moments: ['return'],
    // Browsers have no app store.
    isDue: ({ gameCore }) =>
      !runtime.isBrowser &&
      (gameCore?.gameMng.wonGame ?? false) &&
      LocalStorage.getLocalData(HAS_RATED) === null &&
      getToday() >= LocalStorage.getNumber(LAST_RATE_OFFER_KEY, -RATE_INTERVAL_DAYS) + RATE_INTERVAL_DAYS &&
      Math.random() < RATE_CHANCE,
    onQueued: () => LocalStorage.saveLocalData(LAST_RATE_OFFER_KEY, getToday()),
  },
  {
    entry: UIInfo.GIN_RUMMY_GET_SUIT_BY_VIDEO,
    moments: ['login', 'return'],
    isDue: ({ gameCore }) =>
      (gameCore?.instantGameANMMng?.rewardedVideoLoaded ?? false) &&
      LocalStorage.getLocalData(GET_SUIT_BY_VIDEO_SHOW_DATE) !== GameUtils.getDateString(now()) &&
      Math.random() < SUIT_CHANCE,
  },
];

/** Opens the lobby's automatic popups: offers, news, and the rewards for new levels. */
export class LobbyOffers extends BaseComponent {
  static override readonly className: string = 'LobbyOffers';

  override initComplete() {
    const { uiMng } = this.gameCore;
    uiMng.addListener(Command.UI_CMD_USER_INFO_GOTTEN, this, () => this.#queueOffers('news'));
    uiMng.addListener(Command.UI_CMD_VIP_CHANGE, this, this.checkVIPLevelUp);
    uiMng.addListener(Command.UI_CMD_CLAIM_LEVEL_UP, this, this.checkLevelUpReward);
    // The rewards may have arrived before this lobby was open.
    this.checkLevelUpReward();
    if (!uiMng.isBackFromTableGameScene()) {
      this.#queueOffers('login');
      return;
    }
    this.#queueOffers('return');
    this.checkVIPLevelUp();
  }

  #queueOffers(moment: Moment) {
    const { lobbyWorkFlow } = this.gameCore;
    const player = ITarvel.getCurPlayer();
    if (!player) return;
    for (const { entry, moments, isDue, onQueued } of offers) {
      const isPossible = moments.includes(moment) && hasPrefab(entry.res ?? '');
      if (!isPossible || lobbyWorkFlow.GetFlowByUIInfo(entry) || !isDue(player)) continue;
      lobbyWorkFlow.addPushViewWorkflow(entry).args = {};
      onQueued?.(player);
    }
  }

  /** Celebrates one new VIP level. Called again for the next level when the view closes. */
  checkVIPLevelUp() {
    const profile = ITarvel.getCurPlayer()?.trProfile;
    if (!profile || profile.vipLastValue === null || profile.vipLastValue >= profile.vip) return;
    const holder = this.gameCore.uiMng.openUI(UIInfo.GIN_RUMMY_VIP_VIEW_FOR_LEVEL_UP);
    if (!holder) return;
    const level = profile.vipLastValue + 1;
    profile.vipLastValue = level;
    holder.then((view) => view.playLevelUpAnimation(level));
  }

  /**
   * Opens the level-up popup, even over other views. The popup adds the coins for the new levels to the player's
   * balance.
   */
  checkLevelUpReward() {
    const { uiMng, userMng } = this.gameCore;
    if (userMng?.levelUpReward.length) uiMng.openUI(UIInfo.LEVEL_UP_POPUP)?.blockTaps();
  }
}
