/** Told of what the player does in the app's store. Everything comes as text in base64 but the status. */
export interface PayDelegate {
  /** What the store says of its products, joined by "|". */
  onSkuDetailsGet(details: string): void;
  /** Purchases that were never finished and their signatures, each joined by "|". */
  onPurchaseGet(_first: unknown, purchases: string, signatures: string): void;
  onPurchaseSuccess(_first: unknown, purchase: string, signature: string): void;
  /** A code, a colon and a text. */
  onPurchaseFail(_first: unknown, status: string, extra?: unknown): void;
}

export interface AdsDelegate {
  onVideoAdLoaded(value: unknown): void;
  /** True when the player has seen the whole video. */
  onVideoAdClose(value: unknown): void;
  onAdLoad(value: unknown): void;
  onAdClose(value: unknown): void;
}

/** Each request has one of its own, so that its answer finds back. */
export interface FacebookDelegate {
  /** JSON as the network's own script answers it. */
  onGetLoginStatus?(status: string): void;
  onLogin?(socialId: string | null, token: string | null): void;
  onLogout?(): void;
  /** JSON with the list `to`, or that list. */
  onInvite?(result: string | readonly string[]): void;
}

/** Hears each event of the server with its record as JSON. */
export interface SFSDelegate {
  onMsgReceived(command: string | null, record: string): void;
}

/** What the game's files say of themselves. */
export interface Manifest {
  readonly version: string;
  /** Where the web tells its newest version. */
  readonly versionUrl: string;
  readonly searchPaths: readonly string[];
}

/** How the update of the game's files goes on. */
export interface UpdateEvent {
  readonly code:
    | 'NO_MANIFEST'
    | 'MANIFEST_NOT_LOADED'
    | 'MANIFEST_NOT_READ'
    | 'UP_TO_DATE'
    | 'NEW_VERSION'
    | 'PROGRESS'
    | 'FILE_FAILED'
    | 'UNPACK_FAILED'
    | 'FAILED'
    | 'FINISHED';
  readonly message: string;
  /** Of the files, from 0 to 1. */
  readonly percent: number;
  readonly bytes: number;
  readonly totalBytes: number;
}

export interface UpdateDelegate {
  onEvent(event: UpdateEvent): void;
  /** Asked of each file that has come: its SHA-256, and the one that the manifest names for it. Others are thrown away. */
  isGood(path: string, hash: string, expected: string): boolean;
}

/** Compares the game's files with those on the web, and brings what is newer. */
export interface AssetsManager {
  /** The folder takes the new files. */
  init(folder: string, delegate: UpdateDelegate): void;
  /** Of the files that the game runs with; null where it cannot be read. */
  loadManifest(): Manifest | null;
  /** Empty until the web has told it. */
  readonly remoteVersion: string;
  checkUpdate(): void;
  update(): void;
  /** Where the game looks for its files, the first place first. */
  searchPaths: readonly string[];
  /** Begins the game anew. */
  restart(): void;
}

/** The objects that the apps' own code offers. Each takes the delegate that it reports to. */
export interface NativeLayer {
  /** Calls a static method by the path of its class, its name and its signature. */
  callAndroid?(className: string, method: string, signature: string, ...values: unknown[]): unknown;
  callIOS?(className: string, selector: string, ...values: unknown[]): unknown;
  /** The folder of the app's own files, with its closing slash. */
  writablePath?: string;
  /** Brings a picture into the app's own files; folders that are missing are made. */
  downloadPicture?(address: string, path: string, done: (isGood: boolean) => void): void;

  /** Answers whether it has; folders that are missing are made. */
  writeFile?(path: string, bytes: Uint8Array): boolean;

  DeviceUtil?: { getUUID(): string };
  SplashHelper?: { hideSplash(): void };
  PayHelper?: { initProxy(delegate: PayDelegate): void };
  JSBridgeHelper?: { initProxy(delegate: { onLauchQueryGet(query: string): void }): void };
  AdsHelper?: {
    initAdsProxy(delegate: AdsDelegate): void;
    showVideoAd(): void;
    isVideoAdLoaded(): boolean;
    getAdJson(id: string): string;
    showAd(id: string): void;
    closeAd(id: string): void;
    addClickArea(x: number, y: number, width: number, height: number): void;
  };
  FacebookHelper?: {
    getLoginStatus(delegate: FacebookDelegate): void;
    login(delegate: FacebookDelegate): void;
    logout(delegate: FacebookDelegate): void;
    invite(delegate: FacebookDelegate, recipients: string, message: string): void;
    share(delegate: FacebookDelegate, link: string): void;
  };
  /** The app's own line to the game server. */
  SFSHelper?: {
    initSFSProxy(delegate: SFSDelegate): void;
    setZoneName(name: string): void;
    setUserName(name: string): void;
    connect(host: string, port: number): void;
    connectRetry(): void;
    disconnect(): void;
    isConnected(): boolean;
    /** The flag sends the request to the zone and not to the joined room. */
    sendMsg(command: string, kind: string, payload: string, isForZone: boolean): void;
    /** A list as JSON, or nothing. */
    getCurRoomUserList(): string;
  };
  FBAnalyticsHelper?: {
    initFBAnalyticsProxy(delegate: object): void;
    logCompletedRegistrationEvent(name: string): void;
    logInviteEvent(name: string): void;
    logBuyEvent(name: string, productId: string, scene: string, room: string, price: number): void;
    logUserEvent(name: string, param: string, value: string): void;
    logCountEvent(name: string, count: number): void;
  };
  AFHelper?: {
    initAFProxy(delegate: { onInstallRefGet(): void; onOpenRefGet(): void }): void;
    onPurchaseSuccess(productId: string, orderId: string, product: string): void;
    getAFInstallRef(): string;
    getAFOpenRef(): string;
  };
  AssetsManager?: AssetsManager;
  FirebaseHelper?: { initProxy(delegate: { onTokenGet(): void }): void; getToken(): string };
}
