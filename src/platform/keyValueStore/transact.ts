import { isOutOfRoom } from './makeRoom';

/** In a browser, everything that the device keeps lies here. */
export const DATABASE = 'kova';
const TEXTS = 'texts';
const TAKEN = 'taken-over';
export const STORES = [TEXTS, TAKEN];

/** A disk that is busy for longer is taken for a database that no longer answers. */
const PATIENCE_MS = 20_000;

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
  const forget = () => {
    if (connection === opening) connection = null;
  };
  connection = opening;
  opening.then((database) => {
    database.onclose = forget;
    database.onversionchange = () => leave(database);
  }, forget);
  return opening;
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
    giveUp = () => reject(new Error('The database no longer answers'));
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
