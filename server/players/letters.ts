import type Database from 'libsql';

/** The kinds of mail, as the client numbers them. */
export const LETTER = { CARD_REQUEST: 2, CARD: 3, FRIEND_COINS: 4 } as const;

export interface Letter {
  readonly userId: number;
  readonly type: (typeof LETTER)[keyof typeof LETTER];
  /** Coins, or the id of a card. */
  readonly amount: number;
  /** Of whom it comes; null for the house. */
  readonly senderId: number | null;
  /** In milliseconds since the epoch. */
  readonly expires: number;
}

/** What lies in the players' mailboxes. */
export interface Letters {
  send(letter: Letter): void;
  of(userId: number): readonly (Letter & { readonly id: number; readonly sent: number })[];
}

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

export function createLetters(database: Database.Database, now: () => number): Letters {
  database.exec(TABLE);
  const put = database.prepare(
    'INSERT INTO letters (userId, type, amount, senderId, sent, expires) VALUES (?, ?, ?, ?, ?, ?)',
  );
  const drop = database.prepare('DELETE FROM letters WHERE userId = ? AND expires <= ?');
  const all = database.prepare('SELECT * FROM letters WHERE userId = ? AND expires > ? ORDER BY id');
  return {
    send({ userId, type, amount, senderId, expires }) {
      const time = now();
      drop.run(userId, time);
      put.run(userId, type, amount, senderId, time, expires);
    },
    of: (userId) => all.all(userId, now()) as ReturnType<Letters['of']>,
  };
}
