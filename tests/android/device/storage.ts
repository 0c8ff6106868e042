/** What stays on the device when the app ends. */
export type DeviceStorage = {
  /** The table of the app's database, by its keys. */
  texts: Map<string, string>;
  secrets: Map<string, string>;
};

type Row = (string | number)[];

/** SQLite, as far as the one table of texts needs it. */
export function createDatabase(texts: DeviceStorage['texts']) {
  // Knows a statement by how it begins, and takes its values by position: the key, then the text.
  // It works on the device's own map, so a write is there for the next read.
  function run(sql: string, [key = '', text = '']: string[]): { rows: Row[]; columns: Row } {
    if (sql === 'PRAGMA user_version') return { rows: [[1]], columns: ['user_version'] };
    if (sql.startsWith('SELECT value')) {
      const value = texts.get(key);
      // An empty text is still a row; only a missing key gives none.
      return { rows: value === undefined ? [] : [[value]], columns: ['value'] };
    }
    if (sql.startsWith('SELECT key')) {
      return { rows: [...texts.keys()].map((name) => [name]), columns: ['key'] };
    }
    if (sql.startsWith('INSERT')) texts.set(key, text);
    else if (sql.startsWith('DELETE')) texts.delete(key);
    else throw new Error(`SQLite is not asked for this here: ${sql}`);
    return { rows: [], columns: [] };
  }

  class NativeStatement {
    sql = '';
    rows: Row[] = [];
    columns: Row = [];
    async runAsync(_database: object, values: string[] | Record<string, string>) {
      const { rows, columns } = run(this.sql, Object.values(values));
      // The first row travels with the result and the others wait in the statement. With keys a, b
      // and c, firstRowValues is [a], and b and c are left for stepAsync or getAllAsync.
      const [firstRowValues = [], ...others] = rows;
      Object.assign(this, { rows: others, columns });
      return { lastInsertRowId: 0, changes: 1, firstRowValues };
    }
    async stepAsync() {
      // Takes the row out, so repeated calls walk through the rest until null says that none is
      // left.
      return this.rows.shift() ?? null;
    }
    async getAllAsync() {
      return this.rows;
    }
    async resetAsync() {}
    async getColumnNamesAsync() {
      return this.columns;
    }
    async finalizeAsync() {}
  }

  class NativeDatabase {
    async initAsync() {}
    async execAsync() {}
    async prepareAsync(statement: NativeStatement, sql: string) {
      // Nothing runs yet: an unexpected statement throws in runAsync, not here.
      statement.sql = sql;
    }
  }

  return {
    NativeDatabase,
    NativeStatement,
    defaultDatabaseDirectory: '/data',
    bundledExtensions: {},
    ensureDatabasePathExistsAsync: async () => undefined,
  };
}
