import type { ConnectionProblem } from '#data/connection';
import type { UIInfoEntry } from '#data/UIInfo';
import type { Place } from '#engine/node';
import type { SocialProfile } from '#framework/above';
import type { UIManager } from '#framework/ui/UIManager';
import type { BlockingTextManager } from '#model/words/BlockingTextManager';
import type { RummyAIManager } from '#game/offline/RummyAIManager';
import type { Outcome } from '#network/protocol/types';
import type { InstantGameANMManager } from '#platform/ads/InstantGameANMManager';
import type { DataAnalysisManager } from '#platform/analytics/DataAnalysisManager';
import type { AppleAccount, LaunchQuery } from '#platform/bridge/njb';
import type { NotificationConfig } from '#platform/notices/NotificationConfig';
import type { VersionConfig, VersionManager } from '#platform/update/VersionManager';
import type { FriendsManager } from './friends/FriendsManager';
import type { Balances } from './money/Balances';
import type { Pack } from './money/packs';
import type { Seller } from './purchases/Seller';
import type { ServerTables } from './ServerTables';
import type { SoundName } from './SoundName';
import type { UserManager } from './UserManager';

/** The hub through which every screen and manager reaches the others. */
export interface GameCore {
  readonly os: 'Browser' | 'Android' | 'iOS' | 'Native';
  readonly gameVersion: string;
  /** Of the game's files. */
  hotfixVersion: string;
  readonly deviceModel: string;
  readonly deviceId: string;
  readonly uiMng: UIManager;
  readonly gameMng: GameManager;
  readonly dataAnalysisMng: DataAnalysisManager;
  readonly lobbyWorkFlow: LobbyWorkFlowManager;
  readonly rummyAIMng: RummyAIManager;
  readonly initPopupMng: InitPopupManager;
  readonly versionMng: VersionManager;
  readonly notificationConfig: NotificationConfig;
  readonly instantGameANMMng: InstantGameANMManager | null;
  // From the login on
  readonly userMng: UserManager | null;
  readonly friendsMng: FriendsManager | null;
  readonly serverMng: ServerManager | null;
  /** Made for the first words of the player's own. */
  blockTextMng: BlockingTextManager | null;
  /** Somebody plays from now on: he gets managers of his own. */
  logined(): void;
  /** The player is through with this hub. */
  logout(): void;
  /** The game holds its messages and popups back while an ad covers it. */
  onPlayingAd(): void;
  onBackFromAd(): void;
}

export enum CURRENCY_KIND {
  COINS = 0,
  GEMS = 1,
  TOKENS = 2,
}

export interface BalanceChange {
  /** The new balance. */
  readonly final: number;
  readonly change: number;
}

/** The game's server. */
export type ServerAddress = readonly [host: string, nativePort: number, webPort: number];

/** How the player comes to the server and back to the start screen. */
interface Logins {
  /** Whether he is logged in on the line that is open now. */
  readonly logined: boolean;
  /** Where the next connection goes. */
  smartfoxConfig: ServerAddress;
  /** He has logged in with Apple. */
  readonly signInWithApple: boolean;
  /** Whether this device offers that. */
  isSupportSignInWithApple(): boolean;
  /** Of the player at the social network. */
  readonly currency: string;
  guestLogin(): void;
  /** Whoever the network does not know plays as a guest, unless `onFailure` has something better for him. */
  fbLogin(onFailure?: () => void): void;
  appleLogin(account: AppleAccount): void;
  /** Logs in whom the social network still knows. Others are up to `done`, which hears null then. */
  getFacebookLoginStatus(done: (socialId: string | null, token: string | null) => void): void;
  onFBProfile(profile: SocialProfile | null): void;
  /** Connects first if need be. Who is logged in as somebody else logs out before. */
  startConnectSFSLogin(): void;
  /** After a lost line: the same player again, and then the lobby. */
  reconnectSFS(): void;
  /** The table has loaded ahead. */
  onTableReady(): void;
  /** Ends the login and goes back to the start screen. */
  backToLogin(): void;
  /** Follows the link that the app was opened with. True when it leads into a room. */
  handleLaunchQuery(): boolean;
}

export interface GameManager extends Logins, Purchases {
  /** Seconds until the lobby shows its idle ad; 0 while it is not counting. */
  lobbyIdleTime: number;
  sceneOpening: boolean;
  /** The coins won in the room that was left last. */
  lastGameEarn: number;
  // What the player has switched on
  sound: boolean;
  music: boolean;
  vibration: boolean;
  playAudioEffect(name: SoundName, loop?: boolean, volume?: number, rate?: number): number | null;
  stopAudioEffect(id: number | null): void;
  playAudioBg(name: string, volume?: number): number | null;
  stopAudioBg(): void;
  vibrate(milliseconds?: number): void;
  /** A message, which waits while it cannot be shown. */
  showAlert(
    text: string,
    title?: string | null,
    buttons?: number,
    onConfirm?: (() => void) | null,
    onCancel?: (() => void) | null,
    confirmText?: string,
    cancelText?: string,
  ): void;
  /** Work on the screen that waits for the next scene, or for the player's return. */
  cacheUIData(work: () => void): void;
  /** Tells the player why the server refused. */
  receiveErrorCmd(refusal: Outcome): void;
  /** True when the message has to wait for the player's return: it comes back through `onMsgCacheReceived`. */
  needCacheCommand(command: string, data: unknown): boolean;
  // The kind of table: see `GAME_TYPE`; 2 plays for coins by the point, 4 is a tournament
  gameType: number;
  roomType: number;
  roomLv: number;
  /** The part of both stakes that the winner gets. */
  rtp: number;
  /** A rival is being looked for, or the game with him has not begun. */
  isMatching: boolean;
  /** The picture of the book that a full one has opened, until the player has seen it. */
  nextBookUnlockIcon: string | null;
  /** Of the last game. */
  wonGame: boolean;
  /** A first social login has brought coins, for which the lobby thanks. */
  gotFBLoginBonus: boolean;
  /** The lesson was offered to a new player, who wants to play when he has learnt it. */
  isNewUserGuide: boolean;
  /** The lobby looks for a rival as soon as it opens: who has learnt the game wants to play. */
  needOpenQuickStart: boolean;
  /** The player has left a search. What it may still bring is no table for him. */
  hasGivenUp: boolean;
  /** Opens the table of the room that the player is in. Answers false when he is in none. */
  openGameScene(): boolean;
  /** The player stays for another game, against the same rival if he does too. */
  reMatchGame(endTime?: number): void;
  /** Once the player is out of his room, it goes on with `next`, or back to where he came from. */
  leaveRoom(next?: () => void): void;
  openTableRules(): void;
  /** Levels, prices and goods as the server has told them. */
  readonly tables: ServerTables;
  /** What a suit dresses the table with: the ids of its scene, card back and gin effect. */
  getSuitItemIds(suit: number): readonly number[];
  /** The suit of an item, -1 for none. `kind` is the item's place in its suit, from 0. */
  getSuitId(kind: number, itemId: number): number;
  /** From the next look at the table on, and for the rival from the next gin on. */
  wearSuit(suit: number): void;
  /** A table scene, a card back and a gin effect. */
  wear(items: readonly number[]): void;
  /** A table scene that was only lent gives way to the suit before it. */
  checkUsingSuitEnable(): void;
  // `onLoaded` hears of it once the pictures are there
  loadTableBg(id: number, onLoaded?: (id: number) => void): void;
  loadCardBg(id: number, onLoaded?: (id: number) => void): void;
  // The names of the pictures that the player has chosen, once the table may show them
  readonly tableBgSpriteFrame: string | null;
  readonly cardBgSpriteFrame: string | null;
  /** Of the stock. */
  readonly cardLeftBgSpriteFrame: string | null;
  // Whether the player can pay. If not, he is offered what he lacks
  hasEnoughChips(need: number): boolean;
  /** With a minimum, the packs on offer cover at least that. */
  hasEnoughChips2(need: number, minimum?: number): boolean;
  hasEnoughDiamond(need: number): boolean;
  hasEnoughTokens(): boolean;
  /** At this table; -1 for one that it does not have. */
  getPriceOfGift(giftId: number): number;
  /** The same gift for everybody named, if the player can pay for all of them. */
  sendGift(receivers: readonly number[], giftId: number, price: number): void;
  /** Who has lost everything may get some coins from the server. */
  judgeBroken(): void;
  /** What the balance bars show. */
  readonly balances: Balances;
  /** Coins, gems or tokens fly to their balance, which then counts up. */
  playChipsFly(change: BalanceChange, kind: CURRENCY_KIND, from: Place): void;
  readonly curLanguage: string;
  openMarket(): void;
  /** The social network's own dialog. */
  openInviteFriends(): void;
  /** Opens one of the server's offers, or only answers whether there is one. */
  showOnePromotion(isProbe?: boolean): boolean;
  /** Opens the page where players review the app. */
  openComment(): void;
}

/** The way of a purchase from the store to the server. */
export interface Purchases {
  /** Whether this build can sell something for money. */
  hasPurchase(): boolean;
  /** Whether the host of instant games lets its players buy. */
  isSupportInstantGamePurchase(): boolean;
  /**
   * The goods fly from their seller to the balance. He need not care for what goes wrong: the player is told, and
   * may try again. `place` is one of `GameData.PRE_BUY_...`.
   */
  buyStoreItem(product: Pack, place: number, seller?: Seller): void;
  /** The same for tokens, which need no server. */
  buyTokenItem(product: Pack, place: number, seller?: Seller): void;
  /** Asks the store for what was paid for and never came. */
  findUnfinishedPurchases(): void;
  /** Asks the app's store about all known products; the answer comes as "onGetSkuDetailsFromNative". */
  getNativeSkuDetails(moreIds?: readonly string[], isNewForm?: boolean): void;
  /** Tries to reach the app's store again: "ui_cmd_iab_service_connected" says when that has come about. */
  reconnectIABService(): void;
  /** What is being bought, or was last. */
  readonly product: Pack | null;
  /** The server's id of that purchase. */
  readonly payloadID: string | null;
  priceCurrencyCode: string;
  // Of a store's answer, the rows of the products that this build sells: coins and diamonds, tokens, suits
  skuDetailsFilter(rows: string): readonly string[];
  tokenSkuDetailsFilter(rows: string): readonly string[];
  unlockSkuDetailsFilter(rows: string): readonly string[];
  androidBuy(purchase: string, signature: string): void;
  catappultBuy(purchase: string): void;
  amazonBuy(receipt: string): void;
  /** The receipt comes in base64. */
  iosBuy(receipt: string, transactionId: string): void;
  /** The status is a code, a colon and a text. */
  purchaseFail(status: string): void;
}

/** What opens by itself when the lobby is first entered: the steps follow each other. */
export interface InitPopupManager {
  /** Set while the player is on his way to a table. */
  pause: boolean;
  /** What the link says that the app was opened with. */
  redeemCodeData: LaunchQuery | null;
  inviteCodeData: LaunchQuery | null;
  redeemCodeComplete: boolean;
  inviteCodeComplete: boolean;
  /** Set once the version is checked, so that the next popup may come. */
  versionUpdateComplete: boolean;
  promotionComplete: boolean;
  dailySignInComplete: boolean;
  rateUsComplete: boolean;
  /** At each entry of the lobby: what has waited for it may come. */
  enterLobby(): void;
  openVersionUpdate(config?: VersionConfig): void;
}

export interface ServerManager {
  /** The player is told of it. */
  connectionProblem(type: ConnectionProblem, forced?: boolean): void;
  /** Answers whether the server can be asked. If not, the player hears of it. */
  checkLine(): boolean;
  /** Is told in the next scene; -1 is nothing. */
  connectionProblemCache: number;
  /** Connects and logs in anew. */
  reconnect(): void;
}

/** What opens by itself in the lobby, one after the other. */
export interface LobbyWorkFlowManager {
  /** It stands still. The lobby stops it on entry, until the server has told what there is. */
  stopFlows: boolean;
  /** In the order of the entry's `pushOrder`. */
  addPushViewWorkflow(entry: UIInfoEntry): QueuedPopup;
  addHandlerWorkflow(name: string, order: number, run: () => void): QueuedItem;
  GetFlowByName(name: string): QueuedPopup | null;
  GetFlowByUIInfo(entry: UIInfoEntry): QueuedPopup | null;
  removeFlow(popup: QueuedPopup): void;
  /** Once a frame, by the lobby alone. */
  update(dt: number): void;
}

export interface QueuedItem {
  /** A popup's own name, unless it is given another. */
  flowName: string;
  /** It keeps its place, and all behind it wait as well. */
  isPause: boolean;
  /** Seconds from its turn until it begins. */
  startDelay: number;
  /** Seconds from its end until the next one's turn. */
  endDelay: number;
}

export interface QueuedPopup extends QueuedItem {
  /** The popup finds it in its `initFromFlow`. */
  args: unknown;
  readonly isOpened: boolean;
}
