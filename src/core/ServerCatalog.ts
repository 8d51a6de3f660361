import { Command } from '#data/Command';
import { DAY } from '#data/time';
import { GIN_ROOM_TYPE } from '#data/VornixConfig';
import { scheduleOnce } from '#engine/schedule';
import { now } from '#model/now';
import { ITarvel } from '#network/ITarvel';
import type {
  S2C_Collection_Groups,
  S2C_Gin_TourConfig,
  S2C_Pool_RummyList,
  S2C_VIP,
} from '#network/protocol/generated/messages';
import type { Answer, EventName, MessageName, ServerCommand } from '#network/protocol/types';
import type { GameCore } from './GameCore';
import { GAME_TYPE } from '#rules/gin/variants';
import { NEXT_BOOK_SHARE } from '#rules/features/album';
import { defaultItems, indexById, type ById } from '#rules/features/builtInItems';
import { timedItems, type TimedType } from './rewards/timedItems';

type Level = S2C_Pool_RummyList.S2C_Gin_Rummy;
type Book = Omit<S2C_Collection_Groups.S2C_Collection_Group, 'rewarddiamand'> & { rewarddiamond: number };

export interface OnlineStep {
  readonly id: number;
  /**
   * Minutes the player has to be online to get the reward: in total (`time`) and since the previous step
   * (`timeForShow`).
   */
  readonly time: number;
  readonly timeForShow: number;
  readonly reward: number;
}

/** What it costs in diamonds to use a feature for a number of days. */
interface UnlockPrice {
  readonly price: number;
  readonly days: number;
}

/** Parts of the answer to `getZoneMessage`. Each part is passed on as a separate message, in this order. */
const ZONE_MESSAGE_PARTS = [
  'ginofflineai',
  'exhangelist',
  'promotelist',
  'notificationlist',
  'collectiongrouplist',
  'iconlist',
  'cardbacklist',
  'sceneslist',
  'gineffectlist',
  'onlinebonus',
  'advnum',
  'thankgiving',
  'halloween',
  'vipconfig',
  'collectionsrate',
  'limitTimeScene',
  'halloweenCard',
  'christmasCard',
] as const;

/** Delay in seconds before the lobby starts loading its automatic popups, so that its own data loads first. */
const POPUP_DELAY = 1;

/** The latest lists of levels, prices and goods from the server. */
export class ServerCatalog {
  /** The levels by room type, game type and level number. */
  ginRoomLevelConfig: ById<ById<ById<Level>>> = {};
  /** Whether the list of levels has been received. The list may be empty. */
  gotLevels = false;
  /** The levels that occur in room names, by index. -1 means no level. Currently unused. */
  roomLevelList = [-1, -1, -1, -1, -1, -1];
  privateRoomUnlockConfig: ById<UnlockPrice> = {};
  autoSortUnlockConfig: ById<UnlockPrice> = {};
  discardUnlockConfig: ById<UnlockPrice> = {};
  iconConfig = defaultItems.icons();
  cardbacksConfig = defaultItems.cardBacks();
  scenesConfig = defaultItems.scenes();
  ginEffectConfig = defaultItems.ginEffects();
  collectionConfig: ById<Book> = {};
  collectionUnlockRate = NEXT_BOOK_SHARE;
  /** Chance of winning a card in percent, by room level and the card's star rating. */
  collectionsRateConfig: ById<ById<number>> = {};
  onlineBonusConfig: ById<OnlineStep> = {};
  onlineBonusCleartime = 0;
  vipConfig: ById<S2C_VIP> = {};
  tournamentPoolConfig: S2C_Gin_TourConfig = {
    pools: 70,
    first: 15,
    second: 10,
    third: 5,
    freestart: null,
    freeend: null,
  };
  /** When the current tournament ends, in seconds since the epoch, or 0 if there is none. */
  tournamentEndTime = 0;
  /** When borrowed suits (table designs) have to be returned, in seconds since the epoch, by suit id. */
  limitTimeSceneConfig: ById<{ readonly id: number; readonly endTime: number }> = {};
  /**
   * When each season's album book opens and closes, in seconds since the epoch. The closing time is 0 while the book
   * stays closed.
   */
  readonly seasons = {
    valentine: { open: 0, close: 0 },
    halloweenCard: { open: 0, close: 0 },
    christmasCard: { open: 0, close: 0 },
  };
  hasRateBonus = false;
  rateBonusLevel = 0;
  gotZoneMessage = false;

  constructor(private readonly gameCore: GameCore) {}

  #startPopupQueue() {
    this.gameCore.lobbyWorkFlow.stopFlows = false;
  }

  addListeners() {
    const { uiMng } = this.gameCore;
    /**
     * Stores a message with `store`, then dispatches `event`. Views have to listen for the event: listeners for the
     * message itself would run before it is stored.
     */
    const onAnswer = <C extends ServerCommand>(
      command: C,
      store: (answer: Answer<C>) => void,
      event?: EventName,
    ) =>
      uiMng.addAnswerListener(command, this, (answer) => {
        store(answer);
        if (event) uiMng.dispatch(event);
      });

    // Automatic popups in the lobby wait for this answer. They also start if the request is refused.
    uiMng.addListener('getZoneMessage', this, () => scheduleOnce(this, this.#startPopupQueue, POPUP_DELAY));
    onAnswer('getZoneMessage', (answer) => this.#splitZoneMessage(answer));
    onAnswer(
      'rezuridelevels',
      ({ leves }) => {
        this.gotLevels = true;
        this.ginRoomLevelConfig = {};
        for (const level of Object.values(leves)) {
          const { rtype, gtype, roomlv } = level;
          this.ginRoomLevelConfig[rtype] ??= {};
          this.ginRoomLevelConfig[rtype][gtype] ??= {};
          this.ginRoomLevelConfig[rtype][gtype][roomlv] = level;
        }
      },
      Command.UI_CMD_LEVELS_LOADED,
    );
    onAnswer('rummylevels', ({ is }) => {
      // The server's lists start at index 1, so the first entry never changes.
      this.roomLevelList = this.roomLevelList.map((level, index) =>
        index === 0 ? level : is[index] || level,
      );
    });
    onAnswer('exhangelist', ({ list }) => {
      for (const { prices } of Object.values(timedItems)) this[prices] = {};
      for (const { id, amount, time, type } of Object.values(list)) {
        if (!(type in timedItems)) continue;
        const { prices } = timedItems[type as TimedType];
        this[prices][id] = { price: amount, days: time };
      }
    });
    onAnswer(
      'iconlist',
      ({ icons }) => (this.iconConfig = indexById(icons)),
      Command.UI_CMD_ICONS_LIST_LOADED,
    );
    onAnswer(
      'cardbacklist',
      ({ cardbacks }) => (this.cardbacksConfig = indexById(cardbacks)),
      Command.UI_CMD_CARDBACK_LIST_LOADED,
    );
    onAnswer(
      'sceneslist',
      ({ scenes }) => (this.scenesConfig = indexById(scenes)),
      Command.UI_CMD_SCENES_LIST_LOADED,
    );
    onAnswer(
      'gineffectlist',
      ({ gineffect }) => (this.ginEffectConfig = indexById(gineffect)),
      Command.UI_CMD_GINEFFECT_LIST_LOADED,
    );
    onAnswer(
      'collectiongrouplist',
      ({ groups, unlockrate }) => {
        for (const { rewarddiamand: rewarddiamond, ...book } of Object.values(groups))
          this.collectionConfig[book.id] = { ...book, rewarddiamond };
        this.collectionUnlockRate = unlockrate || NEXT_BOOK_SHARE;
      },
      Command.UI_CMD_GET_COLLECTION_CONFIG,
    );
    onAnswer(
      'collectionsrate',
      ({ collrates }) => {
        this.collectionsRateConfig = Object.fromEntries(
          Object.values(collrates).map(({ level, weight }) => [
            level,
            Object.fromEntries(Object.values(weight).map(({ star, weight: share }) => [star, share])),
          ]),
        );
      },
      Command.UI_CMD_LEVELS_LOADED,
    );
    onAnswer(
      'onlinebonus',
      (answer) => this.#readOnlineBonus(answer),
      Command.UI_CMD_GET_ONLINE_BONUS_CONFIG,
    );
    onAnswer(
      'vipconfig',
      ({ levels }) => {
        this.vipConfig = Object.fromEntries(Object.values(levels).map((vip) => [vip.level, vip]));
      },
      Command.UI_CMD_VIP_LEVELS_LOADED,
    );
    onAnswer('gintourconfig', (config) => (this.tournamentPoolConfig = config));
    for (const command of ['gintour', 'joingintour'] as const)
      onAnswer(command, ({ ingame, remiantime }) => {
        this.tournamentEndTime = ingame ? now() + remiantime : 0;
      });
    onAnswer(
      'getLimitTimeScene',
      ({ limitTimeScene }) => {
        this.limitTimeSceneConfig = indexById(limitTimeScene);
        this.gameCore.gameMng.checkUsingSuitEnable();
      },
      Command.UI_CMD_GET_LIMIT_TIME_SCENE,
    );
    onAnswer('ratebonus', ({ is }) => {
      this.hasRateBonus = is[1] === 0;
      this.rateBonusLevel = is[2] ?? 0;
    });
    onAnswer(
      'valentine',
      ({ is }) => this.#setSeasonTimes('valentine', is),
      Command.UI_CMD_GET_VALENTINE_TIME,
    );
    onAnswer(
      'halloweenCard',
      ({ is }) => this.#setSeasonTimes('halloweenCard', is),
      Command.UI_CMD_GET_HALLOWEEN_COLLECTION_TIME,
    );
    onAnswer(
      'christmasCard',
      ({ is }) => this.#setSeasonTimes('christmasCard', is),
      Command.UI_CMD_GET_CHRISTMAS_COLLECTION_TIME,
    );
  }

  /** Passes on each part of the combined answer as if the server had sent it as a separate message. */
  #splitZoneMessage(zoneMessage: Answer<'getZoneMessage'>) {
    for (const part of ZONE_MESSAGE_PARTS) {
      const value = part === 'advnum' ? (zoneMessage.advnum ?? 0) : zoneMessage[part];
      if (value === null) continue;
      const messageName: MessageName = part === 'limitTimeScene' ? 'getLimitTimeScene' : part;
      ITarvel.onMsgReceived(messageName, (typeof value === 'object' ? value : { i: value }) as never);
    }
    this.gotZoneMessage = true;
    this.gameCore.uiMng.dispatch(Command.UI_CMD_CUSTOMIZE_LISTS_COMPLETED);
    ITarvel.sendMsg('getLimitTimeScene');
  }

  #readOnlineBonus({ bonus, cleartime }: Answer<'onlinebonus'>) {
    let previousTime = 0;
    this.onlineBonusConfig = {};
    for (const [key, { is }] of Object.entries(bonus)) {
      const time = is[1] || 5;
      const id = Number(key);
      this.onlineBonusConfig[id] = { id, time, timeForShow: time - previousTime, reward: is[2] || 100 };
      previousTime = time;
    }
    this.onlineBonusCleartime = (now() + (cleartime || DAY)) * 1000;
  }

  /** The server sends the seconds until a season opens and closes, or -1 if that has already happened. */
  #setSeasonTimes(seasonName: keyof typeof this.seasons, is: Answer<'valentine'>['is']) {
    const [secondsToOpening = 0, secondsToClosing = 0] = Object.values(is);
    const season = this.seasons[seasonName];
    season.open = secondsToOpening === -1 ? 1 : now() + secondsToOpening;
    season.close = secondsToClosing === -1 ? 0 : now() + secondsToClosing;
  }

  isSeasonOpen(seasonName: keyof typeof this.seasons) {
    const { open, close } = this.seasons[seasonName];
    return close > 0 && open < now() && now() < close;
  }

  /** The benefits of the player's VIP level. */
  get vipBenefits(): Partial<S2C_VIP> {
    return this.vipConfig[ITarvel.getCurPlayer()?.trProfile.vip ?? 0] ?? {};
  }

  getGinGameConfig(roomType: number, gameType: number, roomLevel = 1): Level | null {
    return this.ginRoomLevelConfig[roomType]?.[gameType]?.[roomLevel] ?? null;
  }

  /** Returns the highest classic level that the player's coins allow, or null. */
  getQuickGameConfig(): Level | null {
    const coins = ITarvel.getCurPlayer()?.trProfile.nChips;
    if (coins === undefined) return null;
    const levels = Object.values(
      this.ginRoomLevelConfig[GIN_ROOM_TYPE.CLASSIC]?.[GAME_TYPE.KNOCK_AND_GIN] ?? {},
    );
    const isAllowed = ({ minchips, maxchips }: Level) =>
      minchips <= coins && (maxchips < 0 || coins <= maxchips);
    return levels.findLast(isAllowed) ?? null;
  }
}
