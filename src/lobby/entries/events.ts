import type { eventTiles } from '#art/lobby';
import type { GameCore } from '#core/GameCore';
import { EVENT_LEVEL } from '#data/eventLevel';
import type { timeSpellings } from '#data/timeSpellings';
import { UIInfo, type UIInfoEntry } from '#data/UIInfo';
import { hasPrefab } from '#engine/prefab';
import { GameUtils } from '#framework/util/GameUtils';
import { LocalStorage } from '#framework/util/LocalStorage';
import type { EventRecord } from '#model/events/EventRecord';
import { flowerPrices } from '#model/events/flowerPrices';
import { parkPrice } from '#model/events/parkPrice';
import { now } from '#model/now';
import { hasPromotionPicture } from '#model/PromotionProfile';
import type { TarvelPlayer } from '#model/TarvelPlayer';

/** An event that opens from the lobby. It shows while it is open, once its screen is there. */
export interface EventEntry {
  /** Of its picture, unless that is told by `sign`. */
  readonly name: keyof typeof eventTiles | 'promotion';
  sign?(player: TarvelPlayer): string;
  screen(player: TarvelPlayer): UIInfoEntry | undefined;
  /** Does more than to open the screen. */
  open?(gameCore: GameCore): void;
  /** When it ends, in seconds since the epoch; 0 while it is not open, and endless for what stays. */
  end(player: TarvelPlayer): number;
  /** So many seconds later it goes. */
  readonly stays?: number;
  readonly spelling?: keyof typeof timeSpellings;
  /** Something is waiting there for the player. */
  canClaim?(player: TarvelPlayer): boolean;
  /** The player's level from which on it opens. */
  readonly level?: number;
  /** The picture of what games win for it, while the player needs more of that. */
  drop?(player: TarvelPlayer): string | false;
  /** Only so many of the ways to play win it. */
  readonly ways?: number;
}

/** What a box costs at each bouquet. */
const ROSES = [12, 12, 24, 36, 21, 21];

const whileOpen = ({ isOpen, finish }: EventRecord) => (isOpen ? finish : 0);

/** The promotion that lasts longest, once its sign has come. */
function findPromotion({ ptProfile }: TarvelPlayer) {
  const promotion = ptProfile.getCanAutoPopupItem(true);
  return promotion?.icon && hasPromotionPicture(promotion.icon) ? promotion : null;
}

const hasReached = (costs: readonly number[], place: number, amount: number) =>
  amount >= (costs[place] ?? Infinity);

const hasFlowers = ({ motherDayProfile: { level, flowers } }: TarvelPlayer) =>
  hasReached(flowerPrices, level - 1, flowers);

/** From top to bottom. */
export const eventEntries: readonly EventEntry[] = [
  {
    name: 'mothers-day',
    screen: () => UIInfo.MOTHERDAY_VIEW,
    end: ({ motherDayProfile: event }) => (event.isMotherDay ? 0 : whileOpen(event)),
    canClaim: hasFlowers,
    drop: () => 'apple',
    ways: 4,
  },
  {
    name: 'carnations',
    screen: () => UIInfo.MOTHERDAY_OLD_VIEW,
    end: ({ motherDayProfile: event }) => (event.isMotherDay ? whileOpen(event) : 0),
    canClaim: hasFlowers,
    drop: () => 'carnation',
    ways: 4,
  },
  {
    name: 'costumes',
    screen: () => UIInfo.GIN_RUMMY_HALLOWEEN_VIEW,
    end: ({ gameCore }) => gameCore?.userMng?.halloweenEndTime ?? 0,
  },
  {
    name: 'halloween',
    screen: () => UIInfo.GIN_RUMMY_HALLOWEEN_2021_VIEW,
    end: ({ festivalProfile }) => whileOpen(festivalProfile.halloweenState),
    canClaim: ({ festivalProfile }) => festivalProfile.halloweenState.checkCanClaimed(),
    drop: ({ festivalProfile }) => !festivalProfile.halloweenState.checkClaimedAll() && 'candy',
    ways: 4,
  },
  {
    name: 'thanksgiving',
    screen: () => UIInfo.GIN_RUMMY_THANKSGIVING_VIEW,
    end: ({ festivalProfile, gameCore }) =>
      whileOpen(festivalProfile.thanksgivingState) || (gameCore?.userMng?.thanksgivingEndTime ?? 0),
    drop: ({ festivalProfile: { thanksgivingState: event } }) =>
      event.isOpen && !event.checkClaimedAll() && 'turkey',
    ways: 4,
  },
  {
    name: 'easter',
    screen: () => UIInfo.GIN_RUMMY_EASTER_VIEW,
    end: ({ festivalProfile }) => whileOpen(festivalProfile.easterState),
    canClaim: ({ festivalProfile: { easterState } }) =>
      easterState.checkCanClaimed() && !easterState.checkClaimedAll(),
    drop: ({ festivalProfile }) => !festivalProfile.easterState.checkClaimedAll() && 'egg',
    ways: 4,
  },
  {
    name: 'rank',
    sign: ({ festivalProfile }) => festivalProfile.newYearState.sign,
    screen: ({ festivalProfile }) => festivalProfile.newYearState.mainView,
    end: ({ festivalProfile: { newYearState } }) => (newYearState.canShow ? newYearState.finish : 0),
    // By then its result is known.
    stays: 10,
    spelling: 'settling',
    canClaim: ({ festivalProfile: { newYearState } }) =>
      !newYearState.claimBoxGift && newYearState.curWinNum >= 3,
    level: EVENT_LEVEL,
    drop: () => 'point',
  },
  {
    name: 'digging',
    screen: () => UIInfo.DIGGING_VIEW,
    end: ({ festivalProfile }) => whileOpen(festivalProfile.diggingState),
    canClaim: ({ festivalProfile }) => festivalProfile.diggingState.spadeCount > 0,
    level: EVENT_LEVEL,
    drop: () => 'spade',
  },
  {
    name: 'valentine',
    screen: () => UIInfo.VALENTINE_2023_VIEW,
    end: ({ festivalProfile }) => whileOpen(festivalProfile.valentineState),
    canClaim: ({ festivalProfile: { valentineState: event } }) =>
      hasReached(ROSES, event.curSceneId, event.curFlowers) ||
      (event.curSceneId === 4 && !event.claimBoxGift),
    level: EVENT_LEVEL,
    drop: () => 'rose',
  },
  {
    name: 'joy-park',
    screen: () => UIInfo.JOYPARK_VIEW,
    end: ({ festivalProfile }) => whileOpen(festivalProfile.joyParkState),
    canClaim: ({ festivalProfile: { joyParkState: event } }) =>
      !event.claimBoxGift && event.joyCoinCount >= parkPrice(event.curSceneId),
    level: EVENT_LEVEL,
    drop: ({ festivalProfile }) => !festivalProfile.joyParkState.claimBoxGift && 'park-coin',
  },
  {
    name: 'balloon',
    screen: () => UIInfo.BALLOON_VIEW,
    end: ({ festivalProfile }) => whileOpen(festivalProfile.balloonState),
    canClaim: ({ festivalProfile: { balloonState } }) =>
      balloonState.hasStepBox || balloonState.mileageCount > 0,
    level: EVENT_LEVEL,
    drop: () => 'mile',
  },
  {
    name: 'pet',
    screen: () => UIInfo.PET_VIEW,
    end: ({ festivalProfile }) => whileOpen(festivalProfile.petState),
    canClaim: ({ festivalProfile: { petState } }) =>
      petState.checkPetCanBorn() || petState.checkPetHasMaxCoin(),
    level: EVENT_LEVEL,
    drop: () => 'element-4',
  },
  {
    name: 'snake',
    screen: () => UIInfo.SNAKE_VIEW,
    end: ({ festivalProfile }) => whileOpen(festivalProfile.snakeState),
    canClaim: ({ festivalProfile }) => festivalProfile.snakeState.curDiggingCount > 0,
    level: EVENT_LEVEL,
    drop: () => 'dice',
  },
  {
    name: 'promotion',
    sign: (player) => GameUtils.getPromoteUrl(findPromotion(player)?.icon ?? ''),
    screen: () => UIInfo.PROMOTION_POPUP,
    open: ({ gameMng }) => void gameMng.showOnePromotion(),
    end(player) {
      const promotion = findPromotion(player);
      if (!promotion) return 0;
      return (!promotion.ruleConfig.no_countdown_label && promotion.time) || Infinity;
    },
  },
  {
    name: 'gold-offer',
    screen: () => UIInfo.GOLDPROMOTION_VIEW,
    end: ({ festivalProfile: { goldPromotionState: offer } }) =>
      offer.curUnlockPos <= offer.infoList.length ? whileOpen(offer) : 0,
    canClaim: ({ festivalProfile }) => festivalProfile.goldPromotionState.checkHasFree(),
    level: EVENT_LEVEL,
  },
  {
    name: 'treasure-offer',
    screen: () => UIInfo.TREASUREPROMOTION_VIEW,
    end: ({ festivalProfile: { treasurePromotionState: offer } }) =>
      offer.checkCompleted() ? 0 : whileOpen(offer),
  },
  {
    name: 'booster',
    screen: () => UIInfo.GINASBOOSTER_VIEW,
    end: ({ festivalProfile: { ginasBoosterState: offer } }) =>
      offer.checkCompleted() ? 0 : whileOpen(offer),
  },
  {
    name: 'level-up',
    screen: () => UIInfo.LEVEL_UP_POPUP,
    end: () => LocalStorage.getNumber(LocalStorage.keys.LEVEL_PROMOTION_END_TIME),
  },
];

export function isShown({ screen, end, stays = 0 }: EventEntry, player: TarvelPlayer) {
  return end(player) + stays > now() && hasPrefab(screen(player)?.res ?? '');
}

export const isOpen = ({ end }: EventEntry, player: TarvelPlayer) => end(player) > now();
