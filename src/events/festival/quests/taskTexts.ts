import { GameUtils } from '#framework/util/GameUtils';
import { string } from '#framework/util/StingUtil';

const { formatNumber } = GameUtils;

interface TaskText {
  /**
   * The task's text. {0} is replaced with the number that the player has to reach. If that number is at least 2, {1} is
   * replaced with `pluralEnding`.
   */
  readonly title: string;
  readonly pluralEnding?: string;
}

const joinTable: TaskText = { title: 'Spend {0} Coins jointable' };

/** Texts for all tasks, keyed by the task names that the server sends. */
export const SUBTASKCFG: Readonly<Record<string, TaskText>> = {
  jointable: joinTable,
  jointable1: joinTable,
  jointable2: joinTable,
  jointable3: joinTable,
  jointable4: joinTable,
  jointable5: joinTable,
  fbInvite: { title: 'Invite Facebook friends for {0} time{1}.', pluralEnding: 's' },
  addFriend: { title: 'Send Add Friends to {0} players.', pluralEnding: 's' },
  coinsGift: { title: 'Send free coins to friends for {0} times.', pluralEnding: 's' },
  privateMatch: { title: 'Play {0} matches with friends in Private.', pluralEnding: 'es' },
  askCollection: { title: 'Request collections for {0} times.', pluralEnding: 's' },
  receiveCoins: { title: 'Claim coins from friends for {0} times.', pluralEnding: 's' },
  receiveCollection: { title: 'Claim {0} collections from friends.', pluralEnding: 's' },
  match: { title: 'Play {0} matches.', pluralEnding: 'es' },
  classicMatch: { title: 'Play {0} matches in Classic mode.', pluralEnding: 'es' },
  quickStartMatch: { title: 'Play {0} matches in Quick Start.', pluralEnding: 'es' },
  rezurideMatch: { title: 'Play {0} matches in Gin Rummy mode.', pluralEnding: 'es' },
  beat: { title: 'Win {0} matches.', pluralEnding: 'es' },
  classicMatchWin: { title: 'Win {0} matches in Classic mode.', pluralEnding: 'es' },
  quickStartMatchWin: { title: 'Win {0} matches in Quick Start.', pluralEnding: 'es' },
  rezurideMatchWin: { title: 'Win {0} matches in Gin Rummy mode.', pluralEnding: 'es' },
  '50pointsWin0': { title: "Win {0} match{1} in 50 pts and rival's pts is 0.", pluralEnding: 'es' },
  '100pointsWin0': { title: "Win {0} match{1} in 100 pts and rival's pts is 0.", pluralEnding: 'es' },
  classicTotalBet: { title: 'Bet {0} coins in Classic mode.', pluralEnding: 's' },
  classicTotalWin: { title: 'Win {0} coins in Classic mode.', pluralEnding: 's' },
  rezurideTotalWin: { title: 'Win {0} coins in RezUride mode.', pluralEnding: 's' },
  classicBet: { title: 'Bet {0} coins in a match in Classic mode.', pluralEnding: 's' },
  classicWin: { title: 'Win {0} coins in a match in Classic mode.', pluralEnding: 's' },
  RezUrideWin: { title: 'Win {0} coins in a match in RezUride mode.', pluralEnding: 's' },
  classicTotalBetV: { title: 'Bet {0} coins in Classic mode.', pluralEnding: 's' },
  classicTotalWinV: { title: 'Win {0} coins in Classic mode.', pluralEnding: 's' },
  rezurideTotalWinV: { title: 'Win {0} coins in RezUride mode.', pluralEnding: 's' },
  classicBetV: { title: 'Bet {0} coins in a match in Classic mode.', pluralEnding: 's' },
  classicWinV: { title: 'Win {0} coins in a match in Classic mode.', pluralEnding: 's' },
  RezUrideWinV: { title: 'Win {0} coins in a match in RezUride mode.', pluralEnding: 's' },
  tournamentJoin: { title: 'Join tournament for {0} time{1}.', pluralEnding: 's' },
  tournamentGame: { title: 'Complete {0} games in Tournament.', pluralEnding: 's' },
  tournamentWin: { title: 'Win {0} game{1} in Tournament.', pluralEnding: 's' },
  tournamentRank100: { title: 'Rank top 100 in Tournament for {0} time{1}.', pluralEnding: 's' },
  tournamentHeart: { title: 'Fill hearts for {0} time{1} in Tournament.', pluralEnding: 's' },
  oklahomaGin: { title: 'Play {0} games of Oklahoma Gin.', pluralEnding: 's' },
  straightGin: { title: 'Play {0} games of Straight Gin.', pluralEnding: 's' },
  knockWin: { title: 'Win {0} games by Knock.', pluralEnding: 's' },
  ginWin: { title: 'Win {0} game{1} by going Gin.', pluralEnding: 's' },
  undercutWin: { title: 'Win {0} game{1} by Undercut.', pluralEnding: 's' },
  gameWin5Knock: { title: 'Win {0} game{1} by Knock with 5 or more pts.', pluralEnding: 's' },
  gameWin7Knock: { title: 'Win {0} game{1} by Knock with 7 or more pts.', pluralEnding: 's' },
  gameWin5Deadwood: { title: 'Win {0} game{1} by Knock with 5 deadwood cards.', pluralEnding: 's' },
  gameWin50Point: { title: 'Get 50 or more pts in one game for {0} time{1}', pluralEnding: 's' },
  diamond: { title: 'Expend {0} diamonds.', pluralEnding: 's' },
  icon: { title: 'Unlock a new avatar. / Change avatar once.', pluralEnding: 's' },
  collectionInGame: {
    title: 'Level up once. /  Get {0} collection{1} from winning games.',
    pluralEnding: 's',
  },
};

/** Returns a task's text, or an empty string if this version of the game does not know the task. */
export function describeTask({ name, total }: { readonly name: string; readonly total: number }): string {
  if (!Object.hasOwn(SUBTASKCFG, name)) return '';
  const { title, pluralEnding = '' } = SUBTASKCFG[name]!;
  return string.format(title, formatNumber(total), total < 2 ? '' : pluralEnding);
}

/** Returns a task's progress, for example "2/5". */
export const formatProgress = ({ progress, total }: { readonly progress: number; readonly total: number }) =>
  `${formatNumber(progress)}/${formatNumber(total)}`;
