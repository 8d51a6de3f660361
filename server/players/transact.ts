import type Database from 'libsql';

/**
 * All of the work, or nothing of it. Whatever has failed is thrown. The library's own way tells of the rollback instead,
 * which fails too where a full disk has ended the transaction already.
 */
export const transact =
  <Args extends readonly unknown[], Result>(database: Database.Database, work: (...args: Args) => Result) =>
  (...args: Args): Result => {
    database.exec('BEGIN');
    try {
      const result = work(...args);
      database.exec('COMMIT');
      return result;
    } catch (error) {
      if (database.inTransaction) database.exec('ROLLBACK');
      throw error;
    }
  };
