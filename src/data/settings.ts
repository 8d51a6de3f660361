/** Port of a local server that is started together with the game. */
const localPort = import.meta.env.VITE_SERVER_PORT as unknown;
/** Server address that was set for this build, such as "play.example.com:443". */
const serverAddress = String(import.meta.env.VITE_SERVER ?? '');
const [host = '', port = 9481] = localPort === undefined ? serverAddress.split(':') : ['', localPort];

/**
 * Addresses and keys of the deployment. If one is empty, the game sends no request there and uses built-in or cached
 * data.
 */
export const settings = {
  server: {
    /** If empty, the host that the page was loaded from. */
    host,
    nativePort: 9871,
    webPort: Number(port),
    /** Part of the names of our own hosts. Connections to them are always encrypted. */
    ownDomain: '',
    /** Address of the list of servers to choose from. */
    hostList: '',
    /** Test mode: the list of servers is loaded, but the game still connects to `host`. */
    TARV_HOST_TEST: true,
  },

  /** Folder of the promotion pictures, ending with a slash. */
  promotionFolder: '',
  /**
   * Photos of players: the folder of photos that have only a short name, ending with a slash, and other allowed hosts.
   */
  playerPhotos: { folder: '', hosts: [] as readonly string[] },
  /** Store pages of our other card game. */
  otherGame: { android: '', ios: '' },
  /** The page that invited friends are sent to. */
  gamePage: '',
  freeChipsPage: '',
  fanPage: '',
  privacyPage: '',
  /** Email address for players who need help. */
  supportMail: '',
  /** Folder of configuration files that can change without a new version of the game, ending with a slash. */
  configFolder: '',
  /** Host that receives analytics events, with its port if necessary. */
  analyticsHost: '',
  /** Keys of the ad network. */
  adKeys: { android: '', others: '' },

  /** Apple's addresses for the validation of receipts. `test` is for receipts of test accounts. */
  appleReceipts: { real: '', test: '' },

  socialNetwork: {
    /** Address of the network's data interface, ending with a slash. */
    graph: '',
    /** Address of the network's script for web pages. */
    sdk: '',
    /** The game's app id in the social network. */
    app: '',
    /** Folder of the product pages that the network's payment dialog reads, ending with a slash. */
    productPages: '',
    /** The user of desktop builds, which have no login. */
    testUser: { id: '', token: '' },
    /** App ids for instant games. The host that serves the page decides which one is used. */
    instantGames: [] as readonly InstantGame[],
  },
};

export interface InstantGame {
  readonly app: string;
  readonly interstitialPlacement: string;
  readonly rewardedPlacement: string;
}
