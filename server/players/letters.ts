import type Database from 'libsql';
import { MailType } from '#data/mail';

export interface Letter {
  readonly userId: number;
  readonly type: (typeof MailType)[keyof typeof MailType];
  /** Coins, diamonds, days, the id of a card or the code of a table design, depending on the type. */
  readonly amount?: number;
  /** User id of the sender. Null for letters from the game itself, which have a title and sometimes text. */
  readonly senderId?: number | null;
  readonly title?: string;
  readonly text?: string;
  /** When the letter expires, in milliseconds since the epoch. */
  readonly expires: number;
}

export interface SavedLetter extends Required<Letter> {
  readonly id: number;
  readonly sent: number;
  readonly isRead: boolean;
}

/** The mailboxes of all players. */
export interface Letters {
  /**
   * Adds a letter. If the mailbox is full, old letters are deleted to make room: first card requests, then coins from
   * friends.
   */
  send(letter: Letter): void;
  getLetters(userId: number): readonly SavedLetter[];
  /**
   * Call this when a letter has been read or claimed. Letters that can be read again stay until they expire, and all
   * others are deleted.
   */
  finish(letter: SavedLetter): void;
}

export const MAX_LETTERS = 200;

const TABLE = `
  CREATE TABLE IF NOT EXISTS letters (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    userId INTEGER NOT NULL,
    type INTEGER NOT NULL,
    amount INTEGER NOT NULL,
    senderId INTEGER,
    sent INTEGER NOT NULL,
    expires INTEGER NOT NULL
  );
  CREATE INDEX IF NOT EXISTS lettersOf ON letters (userId);
  CREATE TRIGGER IF NOT EXISTS forgetLetters AFTER DELETE ON players BEGIN
    DELETE FROM letters WHERE userId = old.id;
  END;
`;

/** Columns that are missing in older database files. */
const ADDED_COLUMNS = {
  title: "TEXT NOT NULL DEFAULT ''",
  text: "TEXT NOT NULL DEFAULT ''",
  isRead: 'INTEGER DEFAULT 0',
};

const TYPES_KEPT_AFTER_READING: readonly number[] = [MailType.COINS, MailType.NOTICE];

export function createLetters(database: Database.Database, now: () => number): Letters {
  database.exec(TABLE);
  const columns = database.prepare('SELECT name FROM pragma_table_info(?)').all('letters') as {
    name: string;
  }[];
  for (const [name, definition] of Object.entries(ADDED_COLUMNS))
    if (!columns.some((column) => column.name === name))
      database.exec(`ALTER TABLE letters ADD COLUMN ${name} ${definition}`);
  const insertLetter = database.prepare(
    'INSERT INTO letters (userId, type, amount, senderId, title, text, sent, expires) VALUES (?, ?, ?, ?, ?, ?, ?, ?)',
  );
  const deleteExpiredLetters = database.prepare('DELETE FROM letters WHERE userId = ? AND expires <= ?');
  const deleteExcessLetters = database.prepare(
    `DELETE FROM letters WHERE id IN (
       SELECT id FROM letters WHERE userId = ?1 AND type IN (${MailType.CARD_REQUEST}, ${MailType.FRIEND_COINS})
       ORDER BY type = ${MailType.FRIEND_COINS}, id
       LIMIT MAX(0, (SELECT COUNT(*) FROM letters WHERE userId = ?1) - ${MAX_LETTERS})
     )`,
  );
  const selectLetters = database.prepare(
    'SELECT * FROM letters WHERE userId = ? AND expires > ? ORDER BY id',
  );
  const markAsRead = database.prepare('UPDATE letters SET isRead = 1 WHERE id = ?');
  const deleteLetter = database.prepare('DELETE FROM letters WHERE id = ?');
  return {
    send({ userId, type, amount = 0, senderId = null, title = '', text = '', expires }) {
      const time = now();
      deleteExpiredLetters.run(userId, time);
      insertLetter.run(userId, type, amount, senderId, title, text, time, expires);
      deleteExcessLetters.run(userId);
    },
    getLetters: (userId) =>
      (selectLetters.all(userId, now()) as (Omit<SavedLetter, 'isRead'> & { isRead: number })[]).map(
        (row) => ({
          ...row,
          isRead: row.isRead === 1,
        }),
      ),
    finish: ({ id, type }) =>
      void (TYPES_KEPT_AFTER_READING.includes(type) ? markAsRead : deleteLetter).run(id),
  };
}
