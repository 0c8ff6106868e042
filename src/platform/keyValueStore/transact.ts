import { isOutOfRoom } from './makeRoom';

/** In a browser, everything that the device keeps lies here. */
export const DATABASE = 'kova';
const TEXTS = 'texts';
const TAKEN = 'taken-over';
export const STORES = [TEXTS, TAKEN];

/** A disk that is busy for longer is taken for a database that no longer answers. */
const PATIENCE_MS = 20_000;
/** Nothing shows before it is open. */
const OPENING_PATIENCE_MS = 10_000;

/** It may answer later, so that nothing else takes its place. */
export class SilentDatabase extends Error {
  constructor() {
    super('The database no longer answers');
  }
}

type Answers<Requests> = {
  [Place in keyof Requests]: Requests[Place] extends IDBRequest<infer Answer> ? Answer : never;
};

type Ask<Requests> = (texts: IDBObjectStore, taken: IDBObjectStore) => Requests;

let connection: Promise<IDBDatabase> | null = null;

export function connect(): Promise<IDBDatabase> {
  if (connection) return connection;
  const opening = new Promise<IDBDatabase>((resolve, reject) => {
    const request = indexedDB.open(DATABASE, 1);
    request.onupgradeneeded = () => {
      for (const name of STORES) request.result.createObjectStore(name);
    };
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
  // Whoever asks after that need not wait as long once more.
  const inTime = withPatience(opening);
  connection = inTime;
  opening.then(
    (database) => {
      connection = opening;
      database.onclose = () => {
        if (connection === opening) connection = null;
      };
      database.onversionchange = () => leave(database);
    },
    () => {
      connection = null;
    },
  );
  return inTime;
}

async function withPatience(opening: Promise<IDBDatabase>) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const silence = new Promise<never>((_resolve, reject) => {
    timer = setTimeout(() => reject(new SilentDatabase()), OPENING_PATIENCE_MS);
  });
  return Promise.race([opening, silence]).finally(() => clearTimeout(timer));
}

/** As if the browser had closed it: what is still under way there begins again on a new one. */
function leave(database: IDBDatabase) {
  database.close();
  database.dispatchEvent(new Event('close'));
}

/**
 * Does all that it is asked for, or nothing. Once it resolves, a power cut takes nothing of it back. A browser may close
 * a database at any moment: then it is opened again, once.
 */
export async function transact<const Requests extends readonly IDBRequest[]>(
  mode: 'readonly' | 'readwrite',
  ask: Ask<Requests>,
  isRepeated = false,
): Promise<Answers<Requests>> {
  const database = await connect();
  try {
    return await run(database, mode, ask);
  } catch (error) {
    if (isRepeated || isOutOfRoom(error)) throw error;
    leave(database);
    return transact(mode, ask, true);
  }
}

async function run<Requests extends readonly IDBRequest[]>(
  database: IDBDatabase,
  mode: 'readonly' | 'readwrite',
  ask: Ask<Requests>,
) {
  const transaction = database.transaction(STORES, mode, { durability: 'strict' });
  const requests = ask(transaction.objectStore(TEXTS), transaction.objectStore(TAKEN));
  // A page that is being closed hears no more of its requests, and would never end it by itself. What is read has to wait
  // for them: Chromium would end it before the long texts are there.
  if (mode === 'readwrite') transaction.commit();
  await endOf(transaction);
  return requests.map(({ result }) => result) as Answers<Requests>;
}

async function endOf(transaction: IDBTransaction) {
  let giveUp = () => {};
  const end = new Promise<void>((resolve, reject) => {
    giveUp = () => reject(new SilentDatabase());
    transaction.oncomplete = () => resolve();
    transaction.onabort = () => reject(transaction.error);
  });
  const timer = setTimeout(giveUp, PATIENCE_MS);
  // Of some transactions, a browser that closes the database says nothing else.
  transaction.db.addEventListener('close', giveUp);
  await end.finally(() => {
    clearTimeout(timer);
    transaction.db.removeEventListener('close', giveUp);
  });
}
