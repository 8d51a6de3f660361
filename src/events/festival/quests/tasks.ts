import { GameUtils } from '#framework/util/GameUtils';
import { string } from '#framework/util/StingUtil';

const { formatNumber } = GameUtils;

interface TaskText {
  /**
   * The text of the task. {0} stands for the number that the player has to reach, and {1} for `extra`, the ending of
   * the plural.
   */
  readonly title: string;
  readonly extra?: string;
}

const joinTable: TaskText = { title: 'Spend {0} Coins jointable' };

/** The texts of all tasks, by the names that the server uses. */
export const SUBTASKCFG: Readonly<Record<string, TaskText>> = {
  jointable: joinTable,
  jointable1: joinTable,
  jointable2: joinTable,
  jointable3: joinTable,
  jointable4: joinTable,
  jointable5: joinTable,
  fbInvite: { title: 'Invite Facebook friends for {0} time{1}.', extra: 's' },
  addFriend: { title: 'Send Add Friends to {0} players.', extra: 's' },
  coinsGift: { title: 'Send free coins to friends for {0} times.', extra: 's' },
  privateMatch: { title: 'Play {0} matches with friends in Private.', extra: 'es' },
  askCollection: { title: 'Request collections for {0} times.', extra: 's' },
  receiveCoins: { title: 'Claim coins from friends for {0} times.', extra: 's' },
  receiveCollection: { title: 'Claim {0} collections from friends.', extra: 's' },
  match: { title: 'Play {0} matches.', extra: 'es' },
  classicMatch: { title: 'Play {0} matches in Classic mode.', extra: 'es' },
  quickStartMatch: { title: 'Play {0} matches in Quick Start.', extra: 'es' },
  rezurideMatch: { title: 'Play {0} matches in Gin Rummy mode.', extra: 'es' },
  beat: { title: 'Win {0} matches.', extra: 'es' },
  classicMatchWin: { title: 'Win {0} matches in Classic mode.', extra: 'es' },
  quickStartMatchWin: { title: 'Win {0} matches in Quick Start.', extra: 'es' },
  rezurideMatchWin: { title: 'Win {0} matches in Gin Rummy mode.', extra: 'es' },
  '50pointsWin0': { title: "Win {0} match{1} in 50 pts and rival's pts is 0.", extra: 'es' },
  '100pointsWin0': { title: "Win {0} match{1} in 100 pts and rival's pts is 0.", extra: 'es' },
  classicTotalBet: { title: 'Bet {0} coins in Classic mode.', extra: 's' },
  classicTotalWin: { title: 'Win {0} coins in Classic mode.', extra: 's' },
  rezurideTotalWin: { title: 'Win {0} coins in RezUride mode.', extra: 's' },
  classicBet: { title: 'Bet {0} coins in a match in Classic mode.', extra: 's' },
  classicWin: { title: 'Win {0} coins in a match in Classic mode.', extra: 's' },
  RezUrideWin: { title: 'Win {0} coins in a match in RezUride mode.', extra: 's' },
  classicTotalBetV: { title: 'Bet {0} coins in Classic mode.', extra: 's' },
  classicTotalWinV: { title: 'Win {0} coins in Classic mode.', extra: 's' },
  rezurideTotalWinV: { title: 'Win {0} coins in RezUride mode.', extra: 's' },
  classicBetV: { title: 'Bet {0} coins in a match in Classic mode.', extra: 's' },
  classicWinV: { title: 'Win {0} coins in a match in Classic mode.', extra: 's' },
  RezUrideWinV: { title: 'Win {0} coins in a match in RezUride mode.', extra: 's' },
  tournamentJoin: { title: 'Join tournament for {0} time{1}.', extra: 's' },
  tournamentGame: { title: 'Complete {0} games in Tournament.', extra: 's' },
  tournamentWin: { title: 'Win {0} game{1} in Tournament.', extra: 's' },
  tournamentRank100: { title: 'Rank top 100 in Tournament for {0} time{1}.', extra: 's' },
  tournamentHeart: { title: 'Fill hearts for {0} time{1} in Tournament.', extra: 's' },
  oklahomaGin: { title: 'Play {0} games of Oklahoma Gin.', extra: 's' },
  straightGin: { title: 'Play {0} games of Straight Gin.', extra: 's' },
  knockWin: { title: 'Win {0} games by Knock.', extra: 's' },
  ginWin: { title: 'Win {0} game{1} by going Gin.', extra: 's' },
  undercutWin: { title: 'Win {0} game{1} by Undercut.', extra: 's' },
  gameWin5Knock: { title: 'Win {0} game{1} by Knock with 5 or more pts.', extra: 's' },
  gameWin7Knock: { title: 'Win {0} game{1} by Knock with 7 or more pts.', extra: 's' },
  gameWin5Deadwood: { title: 'Win {0} game{1} by Knock with 5 deadwood cards.', extra: 's' },
  gameWin50Point: { title: 'Get 50 or more pts in one game for {0} time{1}', extra: 's' },
  diamond: { title: 'Expend {0} diamonds.', extra: 's' },
  icon: { title: 'Unlock a new avatar. / Change avatar once.', extra: 's' },
  collectionInGame: { title: 'Level up once. /  Get {0} collection{1} from winning games.', extra: 's' },
};

/** Returns the text of a task, or an empty text if this version of the game does not know the task. */
export function describeTask({ name, total }: { readonly name: string; readonly total: number }): string {
  if (!Object.hasOwn(SUBTASKCFG, name)) return '';
  const { title, extra = '' } = SUBTASKCFG[name]!;
  return string.format(title, formatNumber(total), total < 2 ? '' : extra);
}

/** Returns the progress of a task, for example "2/5". */
export const spellProgress = ({ progress, total }: { readonly progress: number; readonly total: number }) =>
  `${formatNumber(progress)}/${formatNumber(total)}`;
