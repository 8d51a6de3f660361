import type Database from 'libsql';
import type { Progress } from './rules';
import type { Anchor } from './timetable';

/** A player's participation in a tournament. Created when the player joins. */
export interface TournamentEntry extends Progress {
  readonly tour: number;
  readonly userId: number;
  /** Coins that the player has paid into the prize pool. */
  readonly fee: number;
  /** How many times the player has bought new hearts. */
  readonly refills: number;
  readonly isClaimed: boolean;
}

/** The database table with the entries of all tournaments. */
export interface TournamentEntries {
  get(tournamentId: number, userId: number): TournamentEntry | null;
  save(entry: TournamentEntry): void;
  getEntries(tournamentId: number): readonly TournamentEntry[];
  /** Returns the player's latest entry in this tournament or an earlier one. */
  findLatestEntry(userId: number, tournamentId: number): TournamentEntry | null;
  /** Returns the player's earliest entry with an unclaimed prize from a tournament before this one. */
  findUnclaimedEntry(userId: number, tournamentId: number): TournamentEntry | null;
  /**
   * Returns the tournament from which the ids and times of all others are calculated. If the period between tournaments
   * has changed or the clock was set back, this is a new tournament that begins now. `now` is in milliseconds, `period`
   * in seconds.
   */
  updateAnchor(now: number, period: number): Anchor;
}

const CREATE_TABLES = `
  CREATE TABLE IF NOT EXISTS entries (
    tour INTEGER NOT NULL,
    userId INTEGER NOT NULL,
    fee INTEGER NOT NULL,
    score INTEGER NOT NULL,
    hearts INTEGER NOT NULL,
    wins INTEGER NOT NULL,
    refills INTEGER NOT NULL,
    isClaimed INTEGER NOT NULL,
    PRIMARY KEY (tour, userId)
  ) WITHOUT ROWID;
  CREATE INDEX IF NOT EXISTS entriesOf ON entries (userId, tour);
  CREATE TABLE IF NOT EXISTS timetable (
    id INTEGER PRIMARY KEY,
    begin INTEGER NOT NULL,
    period INTEGER NOT NULL
  );
`;

type Row = Omit<TournamentEntry, 'isClaimed'> & { readonly isClaimed: number };
const toEntry = (row: Row): TournamentEntry => ({ ...row, isClaimed: row.isClaimed > 0 });
const toEntryOrNull = (row: unknown) => (row ? toEntry(row as Row) : null);

export function createTournamentEntries(database: Database.Database): TournamentEntries {
  database.exec(CREATE_TABLES);
  const selectEntry = database.prepare('SELECT * FROM entries WHERE tour = ? AND userId = ?');
  const selectEntries = database.prepare('SELECT * FROM entries WHERE tour = ?');
  const selectLatestEntry = database.prepare(
    'SELECT * FROM entries WHERE userId = ? AND tour <= ? ORDER BY tour DESC LIMIT 1',
  );
  const selectUnclaimedEntry = database.prepare(
    `SELECT * FROM entries WHERE userId = ? AND tour < ? AND score > 0 AND NOT isClaimed
     ORDER BY tour LIMIT 1`,
  );
  const insertEntry = database.prepare(
    `INSERT OR REPLACE INTO entries (tour, userId, fee, score, hearts, wins, refills, isClaimed)
     VALUES (?, ?, ?, ?, ?, ?, ?, ?)`,
  );
  return {
    get: (tournamentId, userId) => toEntryOrNull(selectEntry.get(tournamentId, userId)),
    save({ tour: tournamentId, userId, fee, score, hearts, wins, refills, isClaimed }) {
      insertEntry.run(tournamentId, userId, fee, score, hearts, wins, refills, Number(isClaimed));
    },
    getEntries: (tournamentId) => (selectEntries.all(tournamentId) as Row[]).map(toEntry),
    findLatestEntry: (userId, tournamentId) => toEntryOrNull(selectLatestEntry.get(userId, tournamentId)),
    findUnclaimedEntry: (userId, tournamentId) =>
      toEntryOrNull(selectUnclaimedEntry.get(userId, tournamentId)),
    updateAnchor(now, period) {
      const anchor = database.prepare('SELECT * FROM timetable ORDER BY id DESC LIMIT 1').get() as
        (Anchor & { readonly period: number }) | undefined;
      const [lastPlayedId] = database.prepare('SELECT IFNULL(MAX(tour), 0) FROM entries').raw().get() as [
        number,
      ];
      const currentId = anchor ? anchor.id + Math.floor((now - anchor.begin) / 1000 / anchor.period) : 0;
      const lastKnownId = Math.max(anchor?.id ?? 0, lastPlayedId);
      // If the clock was set back, the current id is too low.
      if (anchor?.period === period && currentId >= lastKnownId) return anchor;
      const id = Math.max(currentId, lastKnownId) + 1;
      database.prepare('INSERT INTO timetable (id, begin, period) VALUES (?, ?, ?)').run(id, now, period);
      return { id, begin: now };
    },
  };
}
