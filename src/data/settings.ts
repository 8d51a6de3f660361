/** Where a server listens that starts along with the game. */
const localPort = import.meta.env.VITE_SERVER_PORT as unknown;
/** Builds name theirs: "play.example.com:443". */
const address = String(import.meta.env.VITE_SERVER ?? '');
const [host = '', port = 9481] = localPort === undefined ? address.split(':') : ['', localPort];

/** Addresses and keys of the deployment. An empty one means: no request, and what is built in or cached serves. */
export const settings = {
  /** The game's server. */
  server: {
    /** Empty: where the page comes from. */
    host,
    nativePort: 9871,
    webPort: Number(port),
    /** Part of the names of all own hosts: to these the line is always encrypted. */
    ownDomain: '',
    /** The file that names the servers to choose from. */
    hostList: '',
    /** The list is read, but the game stays with the host above. */
    TARV_HOST_TEST: true,
  },

  /** The folder of promotion pictures, with its closing slash. */
  promotionFolder: '',
  /** Players' own pictures: the folder of those with a short name, with its closing slash, and who else may have some. */
  faces: { folder: '', hosts: [] as readonly string[] },
  /** The store pages of the maker's other card game. */
  otherGame: { android: '', ios: '' },
  /** Where whoever is invited finds the game. */
  gamePage: '',
  freeChipsPage: '',
  fanPage: '',
  privacyPage: '',
  /** Where players write to when they need help. */
  supportMail: '',
  /** Where configurations lie that change without a new version of the game; with its closing slash. */
  configFolder: '',
  /** Host, and port if need be, that takes the reports of what players do. */
  analyticsHost: '',
  /** Keys of the ad network. */
  adKeys: { android: '', others: '' },

  /** Where Apple says what a receipt stands for; the second knows those of its test accounts. */
  appleReceipts: { real: '', test: '' },

  socialNetwork: {
    /** The address of its data, with its closing slash. */
    graph: '',
    /** The script that the network provides for pages. */
    sdk: '',
    /** The game's registration there. */
    app: '',
    /** Where its pages of products lie, which its pay dialog reads; with the closing slash. */
    productPages: '',
    /** Who plays in desktop builds, which have no login of their own. */
    testUser: { id: '', token: '' },
    /** Registrations as an instant game, told by the host that serves the page. */
    instantGames: [] as readonly InstantGame[],
  },
};

export interface InstantGame {
  readonly app: string;
  readonly interstitialPlacement: string;
  readonly rewardedPlacement: string;
}
