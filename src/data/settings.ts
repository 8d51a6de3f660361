/** Addresses and keys of the deployment. An empty one means: no request, and what is built in or cached serves. */
export const settings = {
  /** The folder of promotion pictures, with its closing slash. */
  promotionFolder: '',
  freeChipsPage: '',
  fanPage: '',
  privacyPage: '',
  /** Where configurations lie that change without a new version of the game; with its closing slash. */
  configFolder: '',
  /** Host, and port if need be, that takes the reports of what players do. */
  analyticsHost: '',
  /** Keys of the ad network. */
  adKeys: { android: '', others: '' },

  socialNetwork: {
    /** The address of its data, with its closing slash. */
    graph: '',
    /** The script that the network provides for pages. */
    sdk: '',
    /** The game's registration there. */
    app: '',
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
