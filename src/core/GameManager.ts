import { Command } from '#data/Command';
import { runtime } from '#data/Config';
import { UIInfo } from '#data/UIInfo';
import type { Place } from '#engine/node';
import { screen } from '#engine/screen';
import { callIOS } from '#framework/native/callNative';
import type { SocialProfile } from '#framework/above';
import { LanguageData } from '#framework/util/LanguageData';
import { ITarvel } from '#network/ITarvel';
import type { Outcome } from '#network/protocol/types';
import type { AppleAccount } from '#platform/bridge/njb';
import { readAmazon } from '#platform/pay/stores/amazon';
import { readApple } from '#platform/pay/stores/apple';
import { readCatappult } from '#platform/pay/stores/catappult';
import { chooseStore } from '#platform/pay/stores/chooseStore';
import { readGoogle } from '#platform/pay/stores/google';
import { IFacebook } from '#platform/social/IFacebook';
import { explainRefusal } from './explainRefusal';
import type { BalanceChange, CURRENCY_KIND, GameManager as Offered } from './GameCore';
import { getPriceOfGift, sendGift } from './friends/gifts';
import { openInviteFriends } from './friends/invite';
import { appleAccount, guestAccount } from './login/accounts';
import { followLink } from './login/followLink';
import { Login } from './login/Login';
import { Balances } from './money/Balances';
import { getStoreItemBasicCount, type Pack } from './money/packs';
import { Relief } from './money/Relief';
import { Wallet } from './money/Wallet';
import { queuePopups } from './opening/queuePopups';
import { Outfit } from './outfit/Outfit';
import { getSuitId, getSuitItemIds } from './outfit/suits';
import { Preferences } from './Preferences';
import { askPrices, filterDetails } from './purchases/products';
import { Purchases } from './purchases/Purchases';
import type { Seller } from './purchases/Seller';
import { playAgain } from './rooms/play';
import { Rooms } from './rooms/Rooms';
import { ServerTables } from './ServerTables';
import { openComment, openMarket, openSpadesPage } from './storePages';

/** What all screens ask for: each matter has its own file behind it. */
export class GameManager extends Preferences implements Offered {
  lobbyIdleTime = 0;
  sceneOpening = false;
  lastGameEarn = 0;
  gameType = 1;
  roomType = 1;
  rtp = 1;
  roomLv = 1;
  isMatching = false;
  nextBookUnlockIcon: string | null = null;
  wonGame = false;
  gotFBLoginBonus = false;
  isNewUserGuide = false;
  needOpenQuickStart = false;
  hasGivenUp = false;

  #held: { command: string; data: unknown }[] = [];
  readonly #rooms = new Rooms(this.gameCore);
  readonly balances = new Balances(this.gameCore);
  readonly #wallet = new Wallet(this.gameCore);
  readonly #relief = new Relief(this.gameCore);
  readonly #purchases = new Purchases(this.gameCore);
  readonly #outfit = new Outfit(this.gameCore);
  /** Levels, prices and goods as the server has told them. */
  readonly tables = new ServerTables(this.gameCore);
  readonly #login = new Login(this.gameCore);

  override setGameCoreComplete() {
    const { uiMng } = this.gameCore;
    uiMng.addListener(Command.UI_CMD_SCENE_LOADED, this, this.onSceneLoaded);
    for (const matter of [
      this.#rooms,
      this.tables,
      this.balances,
      this.#wallet,
      this.#relief,
      this.#purchases,
    ])
      matter.listen();
    queuePopups(this.gameCore, this);
    this.readLanguage();
  }

  override logout() {
    super.logout();
    this.#login.stop();
    this.#rooms.stop();
  }

  // Login

  get logined() {
    return this.#login.isComplete;
  }
  get smartfoxConfig() {
    return this.#login.address;
  }
  set smartfoxConfig(address) {
    this.#login.address = address;
  }
  get signInWithApple() {
    return this.#login.type === 'apple';
  }
  get currency() {
    return this.#login.currency;
  }

  isSupportSignInWithApple() {
    return callIOS('DeviceUtil', 'isSupportAppleSignIn') ?? false;
  }

  guestLogin() {
    this.#login.start(guestAccount(this.gameCore));
    this.gameCore.dataAnalysisMng.sendData('Login_Game', 'other_data:Guest');
  }

  fbLogin(onFailure?: () => void) {
    IFacebook.login((socialId, token) => {
      if (onFailure && !(socialId && token)) onFailure();
      else this.#login.onSocialLogin(socialId, token);
    });
    this.gameCore.dataAnalysisMng.sendData('Login_Game', 'other_data:FB');
  }

  appleLogin(account: AppleAccount) {
    this.#login.start(appleAccount(this.gameCore, account));
  }

  getFacebookLoginStatus(done: (socialId: string | null, token: string | null) => void) {
    IFacebook.getLoginStatus((socialId, token) => {
      done(socialId, token);
      if (socialId && token) this.#login.onSocialLogin(socialId, token);
    });
  }

  onFBProfile(profile: SocialProfile | null) {
    this.#login.startSocially(profile);
  }

  startConnectSFSLogin() {
    this.#login.connectAndLogIn();
  }

  reconnectSFS() {
    this.#login.reconnect();
  }

  onTableReady() {
    this.#login.onTableReady();
  }

  backToLogin() {
    ITarvel.logout();
    this.gameCore.uiMng.openUI(UIInfo.LOGIN_SCENE);
    this.gameCore.logout();
  }

  handleLaunchQuery() {
    return followLink(this.gameCore);
  }

  // The app in its store

  readonly openMarket = openMarket;
  readonly openComment = openComment;
  readonly openSpadesPage = openSpadesPage;

  // While the player is away

  needCacheCommand(command: string, data: unknown) {
    if (!this.isBackground) return false;
    this.#held.push({ command, data });
    return true;
  }

  override judgeUICache() {
    for (const { command, data } of this.#held.splice(0)) ITarvel.onMsgCacheReceived(command, data);
    super.judgeUICache();
  }

  // Money

  readonly hasEnoughChips = (need: number) => this.#wallet.hasEnoughChips(need);
  readonly hasEnoughChips2 = (need: number, minimum?: number) => this.#wallet.hasEnoughChips2(need, minimum);
  readonly hasEnoughDiamond = (need: number) => this.#wallet.hasEnoughDiamond(need);
  readonly hasEnoughTokens = () => this.#wallet.hasEnoughTokens();
  readonly getStoreItemBasicCount = getStoreItemBasicCount;

  judgeBroken() {
    this.#relief.ask();
  }

  playChipsFly(change: BalanceChange, kind: CURRENCY_KIND, from: Place) {
    if (change.change <= 0) return;
    if (this.isBackground) {
      this.cacheUIData(() => this.playChipsFly(change, kind, from));
      return;
    }
    this.balances.fly(change, kind, from);
  }

  // Purchases

  get product() {
    return this.#purchases.product;
  }
  get payloadID() {
    return this.#purchases.payloadID;
  }
  get priceCurrencyCode() {
    return this.#purchases.priceCurrencyCode;
  }
  set priceCurrencyCode(currency) {
    this.#purchases.priceCurrencyCode = currency;
  }

  readonly hasPurchase = () => this.#purchases.hasPurchase();
  readonly isSupportInstantGamePurchase = () => runtime.isInstantGame && this.hasPurchase();
  readonly buyStoreItem = (product: Pack, place: number, seller?: Seller) =>
    this.#purchases.buyStoreItem(product, place, seller);
  readonly buyTokenItem = (product: Pack, place: number, seller?: Seller) =>
    this.#purchases.buyTokenItem(product, place, seller);
  readonly findUnfinishedPurchases = () => this.#purchases.listUnfinished();

  readonly reconnectIABService = () => chooseStore().reconnect?.();
  readonly getNativeSkuDetails = askPrices;
  readonly skuDetailsFilter = (rows: string) => filterDetails(rows, 'main');
  readonly tokenSkuDetailsFilter = (rows: string) => filterDetails(rows, 'tokens');
  readonly unlockSkuDetailsFilter = (rows: string) => filterDetails(rows, 'suits');

  readonly androidBuy = (purchase: string, signature: string) =>
    this.#purchases.receive(readGoogle(purchase, signature, this.priceCurrencyCode));
  readonly catappultBuy = (purchase: string) =>
    this.#purchases.receive(readCatappult(purchase, this.priceCurrencyCode));
  readonly amazonBuy = (receipt: string) => this.#purchases.receive(readAmazon(receipt));
  readonly iosBuy = (receipt: string, transactionId: string) =>
    this.#purchases.receive(readApple(receipt, transactionId));
  readonly purchaseFail = (status: string) => this.#purchases.purchaseFail(status);

  // What the table wears

  readonly getSuitItemIds = getSuitItemIds;
  readonly getSuitId = getSuitId;

  get tableBgSpriteFrame() {
    return this.#outfit.tableBgSpriteFrame;
  }
  get cardBgSpriteFrame() {
    return this.#outfit.cardBgSpriteFrame;
  }
  get cardLeftBgSpriteFrame() {
    return this.#outfit.cardLeftBgSpriteFrame;
  }

  loadTableBg(id: number, onLoaded?: (id: number) => void) {
    void this.#outfit.loadTableBg(id, onLoaded);
  }

  loadCardBg(id: number, onLoaded?: (id: number) => void) {
    void this.#outfit.loadCardBg(id, onLoaded);
  }

  wear(items: readonly number[]) {
    this.#outfit.wear(items);
  }
  wearSuit(suit: number) {
    this.#outfit.wearSuit(suit);
  }

  checkUsingSuitEnable() {
    this.#outfit.checkUsingSuitEnable();
  }

  // Rooms

  openGameScene() {
    return this.#rooms.openGameScene();
  }

  /** In training the table itself begins the next game. */
  reMatchGame(endTime = 0) {
    playAgain(this.gameCore, endTime);
  }

  leaveRoom(next?: () => void) {
    this.#rooms.leave(next);
  }

  openTableRules() {
    const rules = ITarvel.getCurRoom()?.tableRulesUIInfo;
    if (rules) this.gameCore.uiMng.openUI(rules);
  }

  /** Tablets leave more room below the table. */
  isFitHeight() {
    return screen.width / screen.height > 1.35;
  }

  // Friends, gifts and offers

  readonly getPriceOfGift = getPriceOfGift;
  readonly openInviteFriends = openInviteFriends;

  openFriendsUI() {
    this.gameCore.uiMng.openUI(UIInfo.FRIENDS_VIEW);
  }

  sendGift(receivers: readonly number[], giftId: number, price: number) {
    sendGift(this.gameCore, receivers, giftId, price);
  }

  isSupportPromotion() {
    return true;
  }

  /** Opens one of the offers that may open by themselves, or only answers whether there is one. */
  showOnePromotion(isProbe = false) {
    const { uiMng } = this.gameCore;
    if (uiMng.isPopUpByUIKey(UIInfo.PROMOTION_POPUP)) return false;
    const promotion = ITarvel.getCurPlayer()?.ptProfile.getCanAutoPopupItem();
    if (promotion && !isProbe) uiMng.openUI(UIInfo.PROMOTION_POPUP, null, false, promotion);
    return !!promotion;
  }

  // What the player is told

  receiveErrorCmd(refusal: Outcome) {
    this.gameCore.uiMng.hideLoading();
    const words = explainRefusal(refusal);
    // The server's texts may hold letters that the game's own font lacks.
    if (words) this.showAlert(words.text, words.title, 1.1);
  }

  /** What cannot be shown now waits for the player's return or for the next scene. `buttons` as in `Alert`. */
  showAlert(
    text: string,
    title: string | null = null,
    buttons = 1,
    onConfirm: (() => void) | null = null,
    onCancel: (() => void) | null = null,
    confirmText = LanguageData.t('label_text.okay'),
    cancelText = LanguageData.t('label_text.cancel'),
  ) {
    const content = [text, title, buttons, onConfirm, onCancel, confirmText, cancelText] as const;
    const alert = this.isBackground ? null : this.gameCore.uiMng.openUI(UIInfo.ALERT);
    if (alert) alert.updateUI(...content);
    else this.cacheUIData(() => this.showAlert(...content));
  }
}
